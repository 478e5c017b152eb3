namespace Vorn.Project;

/// <summary>One poster. Its picture hangs in an inner frame, which is moved and turned.</summary>
public sealed class PropagandaSpawnpoint : Component
{
    [Authored] private UiRect _rectTransform = null!;
    [Authored] private UiRect _posterParent = null!;
    [Authored] private SpriteLoaderAsync _spriteLoader = null!;
    [Authored] private AssetRef<Sprite> _sprite;
    [Authored] private TransformScaler? _optionalTransformScaler;

    /// <summary>Paint behind the poster.</summary>
    [Authored] private Transform? _splatTransform;

    public UiRect RectTransform => _rectTransform;
    public UiRect PosterParent => _posterParent;
    public TransformScaler? OptionalScaler => _optionalTransformScaler;
    public Transform? SplatTransform => _splatTransform;

    protected override void OnEnabled() => _spriteLoader.LoadSprite(_sprite);
}
