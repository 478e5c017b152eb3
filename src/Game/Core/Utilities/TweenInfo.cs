/*
 * An asset that holds one duration and the curves for moving, turning and scaling. Both instance
 * overloads of Play start a move and a turn, then hand the move to Finish, which attaches the
 * callback and starts the scaling. The type of the rotation argument picks the space: a Vector3 of
 * degrees plays relative to the parent, a Quaternion plays in the world.
 */
namespace Vorn.Core;

/// <summary>Moves, turns and scales an object at the same time, each by a curve of its own.</summary>
public sealed class TweenInfo : Asset
{
    [Authored] private float _duration = 1;
    [Authored] private Curve _position = new();
    [Authored] private Curve _rotation = new();
    [Authored] private Curve _scale = new();
    [Authored] private Curve _scaleX = new();
    [Authored] private Curve _scaleY = new();
    [Authored] private Curve _scaleZ = new();
    /// <summary>
    /// Chooses between the one scale curve and the three curves per axis; the curves not chosen
    /// have no effect on playback.
    /// </summary>
    [Authored] private bool _singleCurveScale;

    /// <summary>
    /// Read when a tween is started, so a change reaches the next Play and not the length of tweens
    /// already made. The asset is an object, so everyone holding it sees the new value.
    /// </summary>
    public float Duration { get => _duration; set => _duration = value; }
    public Curve Position { get => _position; set => _position = value; }
    public Curve Rotation { get => _rotation; set => _rotation = value; }
    public Curve Scale { get => _scale; set => _scale = value; }
    public Curve ScaleX { get => _scaleX; set => _scaleX = value; }
    public Curve ScaleY { get => _scaleY; set => _scaleY = value; }
    public Curve ScaleZ { get => _scaleZ; set => _scaleZ = value; }

    /// <summary>Plays every tween of a target or id.</summary>
    public static void Play(object target) => Tweens.PlayAll(target);

    /// <summary>To a place and turn beside the parent; angles in degrees.</summary>
    public void Play(Transform transform, Vector3 posDestination, Vector3 rotDestination, Vector3 scaleDestination, Action? callback = null)
    {
        // The move is kept because Finish hangs the callback on it; the turn needs no further
        // handling.
        var move = transform.TweenLocalPosition(posDestination, _duration).Eased(_position);
        transform.TweenLocalRotation(Angles.ToRotation(rotDestination), _duration).Eased(_rotation);
        Finish(transform, move, scaleDestination, callback);
    }

    /// <summary>To a place and turn in the world.</summary>
    public void Play(Transform transform, Vector3 posDestination, Quaternion rotDestination, Vector3 scaleDestination, Action? callback = null)
    {
        var move = transform.TweenPosition(posDestination, _duration).Eased(_position);
        transform.TweenRotation(rotDestination, _duration).Eased(_rotation);
        Finish(transform, move, scaleDestination, callback);
    }

    /// <summary>
    /// Scaling is the same for both overloads, so the world overload does not convert its scale
    /// either.
    /// </summary>
    private void Finish(Transform transform, Tween move, Vector3 scale, Action? callback)
    {
        // The callback hangs on the move alone, so it comes once rather than once for each tween.
        // All of them get the same duration, which lets the move stand for the whole.
        if (callback != null)
            move.OnComplete(callback);
        if (_singleCurveScale)
        {
            // Returning here keeps the axis tweens from driving the same scale at the same time.
            transform.TweenScale(scale, _duration).Eased(_scale);
            return;
        }
        transform.TweenScaleX(scale.X, _duration).Eased(_scaleX);
        transform.TweenScaleY(scale.Y, _duration).Eased(_scaleY);
        transform.TweenScaleZ(scale.Z, _duration).Eased(_scaleZ);
    }
}
