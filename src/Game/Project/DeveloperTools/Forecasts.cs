namespace Vorn.Project;

/// <summary>Can show in the world what it will do next, to whoever builds or tries a town.</summary>
public interface IForecast
{
    void DrawForecast();
}

/// <summary>While it is there, all that can draw what comes does so. The developer console makes it.</summary>
public sealed class Forecasts : Component
{
    public static bool AreShown
    {
        get => GameLoop.Current.Find<Forecasts>() != null;
        set
        {
            if (value == AreShown)
                return;
            if (value)
                KeepAcrossScenes(new Entity("Forecasts").Add<Forecasts>().Entity);
            else
                Destroy(GameLoop.Current.Find<Forecasts>()!.Entity);
        }
    }

    protected override void OnCreated() => GameLoop.Current.Keep(this);

    protected override void OnEnabled() => DebugDraw.Enabled = true;

    protected override void OnDisabled() => DebugDraw.Enabled = NpcBehaviourBrain.DebugGraphicsEnabled;

    protected override void OnLateFrame()
    {
        foreach (var thing in FindAll<IForecast>())
            thing.DrawForecast();
    }
}

/// <summary>What changes a body's speed, by name, until it is drawn. Nothing is kept while nobody looks.</summary>
public sealed class RigidbodyTransactionDebug
{
    /// <summary>For which a change stays on show where it happened.</summary>
    private const float Seconds = 1.5f;

    /// <summary>Metres a second; smaller ones are the ordinary way of things.</summary>
    private const float Least = 0.75f;

    public readonly record struct VelocityTransaction(string Name, Vector3 Velocity);

    public List<VelocityTransaction> VelocityTransactions { get; } = [];

    /// <summary>What the body wants by itself. Only the latest counts.</summary>
    public List<VelocityTransaction> LocalPawnVelocityTransactions { get; } = [];

    public void AddVelocityTransaction(string name, Vector3 velocity)
    {
        if (Forecasts.AreShown && velocity.Length() > Least)
            VelocityTransactions.Add(new(name, velocity));
    }

    public void AddLocalPawnMovmentTransaction(string name, Vector3 velocity)
    {
        LocalPawnVelocityTransactions.Clear();
        if (velocity != default && Forecasts.AreShown)
            LocalPawnVelocityTransactions.Add(new(name, velocity));
    }

    /// <summary>A metre for four metres a second.</summary>
    public void Draw(Vector3 at)
    {
        foreach (var (name, velocity) in VelocityTransactions)
            Draw(at, name, velocity, Color.Yellow, Seconds);
        foreach (var (name, velocity) in LocalPawnVelocityTransactions)
            Draw(at, name, velocity, Color.White, 0);
        VelocityTransactions.Clear();
    }

    private static void Draw(Vector3 at, string name, Vector3 velocity, Color color, float seconds)
    {
        var end = at + velocity / 4;
        DebugDraw.DrawWay([at, end], 0.04f, color, tip: 0.2f, duration: seconds, depthTest: false);
        DebugDraw.DrawText(end + new Vector3(0, 0.3f, 0), $"{name} {velocity.Length():0.0}", 2, color, duration: seconds);
    }
}
