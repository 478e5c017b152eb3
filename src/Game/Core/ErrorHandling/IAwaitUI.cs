namespace Vorn.Core.ErrorHandling;

/// <summary>Tells the player that something runs.</summary>
public interface IAwaitUI
{
    void Show();
    void Hide();
}
