/*
 * Loads one sprite at a time and shows it on the image, the sprite renderer or both. LoadSprite
 * stores the request and begins at once if the entity is active, otherwise OnEnabled begins it.
 * Begin starts the load and Finish ends it, with the picture, the caller's failure handler or the
 * fallback icon. The handle moves from _loading to _spriteHandle on success, and this component
 * releases both when it is removed.
 */
namespace Vorn.Core;

/// <summary>Loads a picture into an image or a sign in the world. The latest request wins, however long the others take.</summary>
public sealed class SpriteLoaderAsync : Component
{
    [Authored] private Image? _image;
    [Authored] private SpriteRenderer? _spriteRenderer;
    [Authored] private Sprite? _fallbackIcon;
    [Authored] private bool _spinnerEnabled = true;
    [Authored] private Entity? _spinner;

    private LoadingRequest? _pendingRequest;
    private AssetHandle<Sprite>? _loading;
    private AssetHandle<Sprite>? _spriteHandle;

    private sealed record LoadingRequest(AssetRef<Sprite> AssetReference, Action<Image?>? OnFailed, Action? OnLoaded, Action<float>? OnProgress);

    /// <summary>
    /// Stays true while the load runs too, until Finish or ClearPendingRequest.
    /// </summary>
    public bool HasPendingRequest => _pendingRequest != null;

    /// <summary>
    /// Keeps a waiting request from starting in OnEnabled. A load already begun carries its own
    /// request and is not stopped by this.
    /// </summary>
    public void ClearPendingRequest() => _pendingRequest = null;

    /// <summary>While the object sleeps nothing is loaded; the request waits for its waking.</summary>
    public void LoadSprite(AssetRef<Sprite> assetReference, Action<Image?>? onFailed = null, Action? onLoaded = null, Action<float>? onProgress = null)
    {
        _pendingRequest = new(assetReference, onFailed, onLoaded, onProgress);
        if (Entity.ActiveInScene)
            Begin(_pendingRequest);
    }

    /// <summary>
    /// Gives back the handle only; the picture components are left as they are. A second call does
    /// nothing, as the field is null by then.
    /// </summary>
    public void ReleaseAsset()
    {
        _spriteHandle?.Release();
        _spriteHandle = null;
    }

    protected override void OnCreated()
    {
        if (_image == null && _spriteRenderer == null)
            Log.Error($"No sprite renderer or image has been set for {Name}", this);
        // Nothing is drawn until the first Show, so an empty image does not appear while loading.
        SetVisible(false);
        ShowSpinner(false);
    }

    protected override void OnEnabled()
    {
        if (_pendingRequest != null)
            Begin(_pendingRequest);
    }

    protected override void OnRemoved()
    {
        _loading?.Release();
        ReleaseAsset();
    }

    private void Begin(LoadingRequest request)
    {
        ShowSpinner(true);
        _loading?.Release();
        // Stored before the callback is attached, so that a load completing at once still leaves
        // _loading null after Finish.
        _loading = request.AssetReference.Load();
        _loading.OnCompleted(handle => Finish(handle, request));
    }

    private void Finish(AssetHandle<Sprite> handle, LoadingRequest request)
    {
        _loading = null;
        // Cleared before the callbacks run, so a new LoadSprite made from one of them is not wiped
        // out.
        _pendingRequest = null;
        ShowSpinner(false);
        if (handle.Result == null)
        {
            if (request.OnFailed != null)
            {
                // The caller's handler replaces the fallback and the warning. It gets null when
                // only a sprite renderer is set.
                request.OnFailed(_image);
                return;
            }
            Log.Warning($"SpriteLoaderAsync failed in loading sprite, assigning fallback icon: {ObjectUtilities.GetTransformPath(Entity)}", this);
            Show(_fallbackIcon);
            return;
        }
        Show(handle.Result);
        request.OnLoaded?.Invoke();
        // The old handle goes only after the new sprite is in place, so the picture shown is not
        // released under the image.
        ReleaseAsset();
        _spriteHandle = handle;
    }

    private void Show(Sprite? sprite)
    {
        if (_image != null)
            _image.Sprite = sprite;
        if (_spriteRenderer != null)
            _spriteRenderer.Sprite = sprite;
        SetVisible(true);
    }

    private void SetVisible(bool visible)
    {
        if (_image != null)
            _image.Enabled = visible;
        if (_spriteRenderer != null)
            _spriteRenderer.Enabled = visible;
    }

    private void ShowSpinner(bool shows) => _spinner?.SetActive(shows && _spinnerEnabled);
}
