namespace Vorn.Engine;

/// <summary>A configuration asset: one shared instance for each name, and the name is its id in stored progress and logs.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>Called once, after content has filled the fields.</summary>
    protected internal virtual void OnLoaded() { }
}
