namespace Vorn.Engine;

/// <summary>Shows what a camera of its own sees: portraits, figures in menus. The camera rests while the image does.</summary>
[Needs(typeof(Image))]
public sealed class CameraImage : Component
{
    /// <summary>Drawn finer than shown, since a picture of a camera has no smooth edges of its own.</summary>
    private const float Fineness = 2;

    [Authored] public Camera? Camera { get; set; }

    private RenderTexture? _texture;

    protected internal override void OnEnabled()
    {
        if (Camera == null)
            return;
        Camera.Enabled = true;
        Fit();
    }

    protected internal override void OnDisabled()
    {
        if (Life.Alive(Camera))
            Camera.Enabled = false;
    }

    protected internal override void OnLateFrame() => Fit();

    private void Fit()
    {
        var image = Get<Image>()!;
        var size = image.Rect.ActualSize * (GetInParents<Canvas>()?.Scale ?? 1) * Fineness;
        var (width, height) = (Math.Clamp((int)size.X, 16, 2048), Math.Clamp((int)size.Y, 16, 2048));
        if (Camera == null || _texture?.Width == width && _texture.Height == height)
            return;
        _texture = Camera.Target = new(width, height);
        (image.Sprite, image.Stretches) = (new Sprite(_texture), true);
    }
}
