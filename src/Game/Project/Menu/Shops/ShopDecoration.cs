namespace Vorn.Project;

/// <summary>What a shop brings along for its window: a picture behind it and something to stand on. Both may come later than the child.</summary>
internal sealed class ShopDecoration(GearVendorConfig config)
{
    private readonly AssetHandle<Sprite>? _background = config.BackgroundSpriteOverride.IsValid ? config.BackgroundSpriteOverride.Load() : null;
    private readonly AssetHandle<Entity>? _platform = config.PlatformTemplateReference.IsValid ? config.PlatformTemplateReference.Load() : null;

    public void PutUp(GearVendorView view)
    {
        _background?.OnCompleted(handle =>
        {
            if (Alive(view) && view._backgroundImage is { } image)
                image.Sprite = handle.Result;
        });
        _platform?.OnCompleted(handle =>
        {
            if (Alive(view) && handle.Result is { } template)
                Instantiate(template, view._pawnGraphicsParent);
        });
    }

    /// <summary>Once nobody sees the shop any more.</summary>
    public void TakeDown()
    {
        _background?.Release();
        _platform?.Release();
    }
}
