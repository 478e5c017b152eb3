namespace Vorn.Engine;

/// <summary>What a routine yields to wait for. <c>null</c> waits a frame, an enumerator or a task until its end; a task that fails is logged.</summary>
public abstract class Wait
{
    /// <summary>The end of this physics step, after simulation and contact callbacks.</summary>
    public static readonly Wait AfterStep = new Moment();

    /// <summary>The end of this frame, after drawing.</summary>
    public static readonly Wait EndOfFrame = new Moment();

    /// <summary>Scaled game time; 0 still costs a frame.</summary>
    public static Wait Seconds(float seconds) => new Until(Time.Now + seconds, isReal: false);

    public static Wait RealSeconds(float seconds) => new Until(Time.RealNow + seconds, isReal: true);

    public static Wait For(Func<bool> condition) => new Condition(condition);

    internal virtual bool IsOver => false;

    private sealed class Moment : Wait;

    private sealed class Until(double time, bool isReal) : Wait
    {
        internal override bool IsOver => (isReal ? Time.RealNow : Time.Now) >= time - 1e-6;
    }

    private sealed class Condition(Func<bool> condition) : Wait
    {
        internal override bool IsOver => condition();
    }
}
