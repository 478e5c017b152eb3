namespace Vorn.Core;

/// <summary>One running show or hide animation, asked once a frame whether it is over.</summary>
public interface IScreenTransition
{
    bool Completed { get; }

    /// <summary>Stops the animation where it is.</summary>
    void Kill();
}

public sealed class InstantScreenTransition : IScreenTransition
{
    public static readonly InstantScreenTransition Instance = new();

    private InstantScreenTransition() { }

    public bool Completed => true;

    public void Kill() { }
}
