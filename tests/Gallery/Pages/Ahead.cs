namespace Vorn.Gallery.Pages;

/// <summary>Machines draw what they will do: how high, how far, how fast. The same option stands in the game's developer console.</summary>
internal sealed class Ahead : Page
{
    public override string Hint => "Played as the game is. Lift a crate with E and see where a throw would take it.";

    public override float Ripens => 3;

    public override void Open()
    {
        Instantiate(Content.Current.Template("Workshop"));
        foreach (var machine in FindAll<IAreaLogicHandler>())
            machine.AreaEntered(default, null!);
        new Entity("life").Add<Life>();
        RealPlayer.Add(new(0, 0.1f, -6));
        Forecasts.AreShown = true;
    }

    public override void Close() => Forecasts.AreShown = false;

    private sealed class Life : Component
    {
        protected override void OnStep()
        {
            foreach (var machine in FindAll<IAreaLogicHandler>())
                machine.FrameFixedUpdate();
        }
    }
}
