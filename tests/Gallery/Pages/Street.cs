/*
 * Builds a street corner with three walkers on closed paths and a child that the visitor steers.
 * Open sets it all up once; from then on the movers and MoodKeys run by themselves. Night reuses
 * all of it and changes only the Mood that Open starts with.
 */
namespace Vorn.Gallery.Pages;

/// <summary>A street corner with passers-by and a child in the visitor's hand.</summary>
internal class Street : Page
{
    public override string? Hint => "W, A, S, D walk, Shift runs, Space jumps. 1, 2 and 3 bring day, dusk and night.";

    protected virtual Mood Mood => Mood.Day;

    public override void Open()
    {
        Surroundings.Mood = Mood;
        TownScenery.Place(Content.Current.Get<Town>("Corner"), new Entity("corner").Transform);
        Stroll(1, 1.3f, new(-3, 0, 6.6f), new(3, 0, 6.6f), new(7, 0.15f, 7), new(24, 0.15f, 7.3f));
        Stroll(2, 1.6f, new(7.8f, 0.15f, 9), new(7.4f, 0.15f, 40));
        Stroll(5, 1.1f, new(-7.2f, 0.15f, 12), new(-7.2f, 0.15f, 7.4f), new(-26, 0.15f, 7.2f));
        var child = Walker.Add(new(1.2f, 0, 0.2f));
        child.Transform.Rotation = Angles.ToRotation(0, 200, 0);
        var look = Look(default, distance: 5.5f, height: 2, heading: 12);
        (look.Follow, look.LookHeight, look.WallLayers) = (child.Transform, 1.5f, LayerMask.Default);
        look.Entity.Add<MoodKeys>();
    }

    private static void Stroll(int person, float speed, params Vector3[] way)
    {
        // Knots A, B, C become A, B, C, B', with B' set 0.5 aside in x and z, and the closed path
        // leads on to A. Two knots add none for the way back; the closing alone leads home.
        var path = new Entity("way").Add<SplinePath>();
        // There and back.
        path.Knots = [.. way, .. way.Reverse().Skip(1).SkipLast(1).Select(point => point + new Vector3(0.5f, 0, 0.5f))];
        path.Closed = true;
        var figure = Puppet.Go(way[0], person);
        figure.Entity.Get<Animator>()!.SetFloat("Speed", speed);
        // Length over speed moves the figure at the pace its animator is told, so speed must not
        // be 0. The offset differs by person, 0.18 for 1 and 0.9 for 5.
        var mover = figure.Entity.Add<SplineMover>();
        (mover.Path, mover.Duration, mover.StartOffset) = (path, path.Length / speed, 0.18f * person);
    }

    private sealed class MoodKeys : Component
    {
        protected override void OnFrame()
        {
            if (Input.WasPressed(Key.D1))
                Surroundings.BlendTo(Mood.Day, 2);
            if (Input.WasPressed(Key.D2))
                Surroundings.BlendTo(Mood.Dusk, 2);
            if (Input.WasPressed(Key.D3))
                Surroundings.BlendTo(Mood.Dark, 2);
        }
    }
}

/// <summary>The same corner when the lamps are lit.</summary>
internal sealed class Night : Street
{
    protected override Mood Mood => Mood.Dark;
}
