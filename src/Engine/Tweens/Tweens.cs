/*
 * Builds ready-made tweens for transforms, graphics and other objects. Each method hands a getter,
 * a setter and a mixing function to a ValueTween, whose constructor chain enters it in the running
 * list, so it plays without a further call. The mixing function gets the start value, the share of
 * the way and the share of the time, and returns the value to set. The object itself is the
 * target, by which PlayAll, KillAll and CompleteAll find the tween; After builds a Sequence
 * instead.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>The tweens there are. Each starts from the value of the moment in which it begins.</summary>
public static class Tweens
{
    /// <summary>Any number of any object. The property's name tells which tweens replace each other.</summary>
    public static ValueTween Value(object? target, string property, Func<float> get, Action<float> set, float to, float seconds) =>
        new ValueTween<float>(target, property, seconds, get, set, (from, way, _) => from + (to - from) * way);

    /// <summary>A call after some seconds of game time; it dies with the target.</summary>
    public static Tween After(float seconds, Action call, object? target = null) => new Sequence(target).Wait(seconds).Append(call);

    /// <summary>Plays every paused tween with this target or id.</summary>
    public static void PlayAll(object targetOrId) => ForAll(targetOrId, tween => tween.Play());

    /// <summary>
    /// Values stay where they are, and OnKill callbacks run while OnComplete ones don't.
    /// </summary>
    public static void KillAll(object targetOrId) => ForAll(targetOrId, tween => tween.Kill());

    /// <summary>Jumps to the end of every tween with this target or id.</summary>
    public static void CompleteAll(object targetOrId) => ForAll(targetOrId, tween => tween.Complete());

    /// <summary>
    /// The end is fixed by the call, the start is not. From 2 to 10, a way of 0.25 gives 4, and a
    /// way of 1.1 goes past the end to 10.8.
    /// </summary>
    public static ValueTween TweenPosition(this Transform transform, Vector3 to, float seconds) =>
        new ValueTween<Vector3>(transform, "position", seconds, () => transform.Position, value => transform.Position = value, (from, way, _) => from + (to - from) * way);

    /// <summary>
    /// Bears the same property name as TweenPosition, as do jump and shake, so these replace each
    /// other on one transform instead of both writing its place.
    /// </summary>
    public static ValueTween TweenLocalPosition(this Transform transform, Vector3 to, float seconds) =>
        new ValueTween<Vector3>(transform, "position", seconds, () => transform.LocalPosition, value => transform.LocalPosition = value, (from, way, _) => from + (to - from) * way);

    /// <summary>The shortest way round.</summary>
    public static ValueTween TweenRotation(this Transform transform, Quaternion to, float seconds) =>
        new ValueTween<Quaternion>(transform, "rotation", seconds, () => transform.Rotation, value => transform.Rotation = value, (from, way, _) => Turned(from, to, way));

    /// <summary>The shortest way round.</summary>
    public static ValueTween TweenLocalRotation(this Transform transform, Quaternion to, float seconds) =>
        new ValueTween<Quaternion>(transform, "rotation", seconds, () => transform.LocalRotation, value => transform.LocalRotation = value, (from, way, _) => Turned(from, to, way));

    /// <summary>Turns the full angle, also beyond 360 degrees.</summary>
    public static ValueTween TweenLocalAngles(this Transform transform, Vector3 to, float seconds) =>
        new ValueTween<Vector3>(transform, "rotation", seconds, () => transform.LocalAngles, value => transform.LocalAngles = value, (from, way, _) => from + (to - from) * way);

    /// <summary>
    /// One number for all three axes.
    /// </summary>
    public static ValueTween TweenScale(this Transform transform, float to, float seconds) => transform.TweenScale(new Vector3(to), seconds);

    /// <summary>
    /// Its name differs from those of the single axes, which are tweened under names of their own.
    /// </summary>
    public static ValueTween TweenScale(this Transform transform, Vector3 to, float seconds) =>
        new ValueTween<Vector3>(transform, "scale", seconds, () => transform.LocalScale, value => transform.LocalScale = value, (from, way, _) => from + (to - from) * way);

    /// <summary>
    /// The setter reads the scale afresh at each write and changes X alone. A scale remembered from
    /// the start would undo what tweens of Y and Z have done since.
    /// </summary>
    public static ValueTween TweenScaleX(this Transform transform, float to, float seconds) =>
        Value(transform, "scale x", () => transform.LocalScale.X, value => transform.LocalScale = transform.LocalScale with { X = value }, to, seconds);

    public static ValueTween TweenScaleY(this Transform transform, float to, float seconds) =>
        Value(transform, "scale y", () => transform.LocalScale.Y, value => transform.LocalScale = transform.LocalScale with { Y = value }, to, seconds);

    public static ValueTween TweenScaleZ(this Transform transform, float to, float seconds) =>
        Value(transform, "scale z", () => transform.LocalScale.Z, value => transform.LocalScale = transform.LocalScale with { Z = value }, to, seconds);

    /// <summary>Hops to a place; the height counts from the straight line between both.</summary>
    public static ValueTween TweenJump(this Transform transform, Vector3 to, float height, int jumps, float seconds)
    {
        // With 0 jumps the arc below would stay flat, so at least one hop is made.
        jumps = Math.Max(1, jumps);
        return new ValueTween<Vector3>(transform, "position", seconds, () => transform.Position, value => transform.Position = value, (from, way, time) =>
        {
            // Share of the current hop: with 2 jumps, a time of 0.25 is the middle of the first
            // hop, 0.5, and a time of 0.75 the middle of the second.
            var hop = time >= 1 ? 1 : time * jumps % 1;
            // The parabola 4h(1 - h) is 0 at both ends of a hop and 1 in its middle, so a height
            // of 3 is reached exactly there. The line follows the way but the arc follows time, so
            // hops stay equally long whatever the way does.
            return from + (to - from) * way + new Vector3(0, height * 4 * hop * (1 - hop), 0);
        });
    }

    /// <summary>Trembles around the place where it stands and comes back to it.</summary>
    /// <param name="vibrato">Swings a second.</param>
    public static ValueTween TweenShake(this Transform transform, float seconds, float strength, int vibrato = 10)
    {
        // Drawn once for each tween, so that shakes which start together don't move alike, while a
        // repeated run trembles the same way again.
        var phase = Random.Shared.NextSingle() * 100;
        return new ValueTween<Vector3>(transform, "position", seconds, () => transform.LocalPosition, value => transform.LocalPosition = value, (from, way, time) =>
        {
            // Gives back the exact start place, whatever the way is at the end.
            if (time >= 1)
                return from;
            // Time times seconds is the elapsed time of the run. With a vibrato of 10 the angle
            // grows by ten times pi in a second, which makes ten half waves on X.
            var at = phase + time * seconds * vibrato * MathF.PI;
            // Different factors and offsets keep the axes out of step; with equal ones the object
            // would only slide along a diagonal. The swing shrinks as the way grows: at 0.5 each
            // axis moves by at most half the strength.
            return from + new Vector3(MathF.Sin(at), MathF.Sin(at * 1.13f + 2), MathF.Sin(at * 0.91f + 4)) * (strength * (1 - way));
        });
    }

    /// <summary>Swells by so much and swings back to its size.</summary>
    public static ValueTween TweenPunchScale(this Transform transform, Vector3 by, float seconds, int vibrations = 10, float elasticity = 1) =>
        new ValueTween<Vector3>(transform, "scale", seconds, () => transform.LocalScale, value => transform.LocalScale = value, (from, _, time) =>
        {
            // One vibration is half a wave, alternately above and below the size. With 10 of them
            // the first peak comes at a time of 0.05 and reaches 0.95 of the full amount. The
            // factor 1 - time brings the swing to 0 at the end.
            var swing = MathF.Sin(time * MathF.PI * Math.Max(1, vibrations)) * (1 - time);
            // Elasticity scales only the swings below the start size: 0 leaves them out, 1 keeps
            // them in full.
            return from + by * (swing < 0 ? swing * elasticity : swing);
        });

    public static ValueTween TweenAlpha(this CanvasGroup group, float to, float seconds) =>
        Value(group, "alpha", () => group.Alpha, value => group.Alpha = value, to, seconds);

    /// <summary>
    /// Named "color" since it writes the whole colour, so it and TweenColor replace each other on
    /// one graphic. Red, green and blue are read at each write, which keeps changes made to them
    /// meanwhile.
    /// </summary>
    public static ValueTween TweenAlpha(this Graphic graphic, float to, float seconds) =>
        Value(graphic, "color", () => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(Math.Clamp(value, 0, 1)), to, seconds);

    public static ValueTween TweenAlpha(this SpriteRenderer sprite, float to, float seconds) =>
        Value(sprite, "color", () => sprite.Color.A, value => sprite.Color = sprite.Color.WithAlpha(Math.Clamp(value, 0, 1)), to, seconds);

    public static ValueTween TweenColor(this Graphic graphic, Color to, float seconds) =>
        new ValueTween<Color>(graphic, "color", seconds, () => graphic.Color, value => graphic.Color = value, (from, way, _) => Color.Lerp(from, to, way));

    /// <summary>
    /// A way outside 0 to 1, as the back and elastic forms give, is cut off here, so a turn stops
    /// at its end instead of swinging past it.
    /// </summary>
    private static Quaternion Turned(Quaternion from, Quaternion to, float way) => Quaternion.Slerp(from, to, Math.Clamp(way, 0, 1));

    private static void ForAll(object targetOrId, Action<Tween> act)
    {
        // Find returns a snapshot, so callbacks may start or end tweens during the walk. Parts of
        // a sequence have left the list and are not found; they are reached only through their
        // sequence.
        foreach (var tween in TweenList.Current.Find(targetOrId))
            act(tween);
    }
}
