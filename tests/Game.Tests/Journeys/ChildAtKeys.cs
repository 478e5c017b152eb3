using Vorn.Project.Pawn;

namespace Vorn.Journeys;

/// <summary>Plays with keys and mouse, as a child does: looks where it wants to go, and runs there.</summary>
internal sealed class ChildAtKeys(GameRun run)
{
    /// <summary>A child sets off anew every now and then, near its aim more often: the run takes its direction from where it looks then.</summary>
    private const int FramesToNextLook = 24, FramesNearBy = 5;

    public static Vector3 Place => GameRun.Game.Pawn.WorldPosition;

    /// <summary>Of game time.</summary>
    public float Seconds { get; private set; }

    public void Wait(float seconds) => Frames((int)MathF.Ceiling(seconds * 60));

    public void Tap(Key key)
    {
        Input.Devices.Set(key, true);
        Frames(3);
        Input.Devices.Set(key, false);
        Frames(3);
    }

    public void LookAround(float seconds)
    {
        for (var end = Seconds + seconds; Seconds < end;)
        {
            Input.Devices.MoveMouseBy(new(MathF.Sin(Seconds * 3) * 9, 0));
            Frames(1);
        }
    }

    /// <summary>Until it is there, or somewhere takes it elsewhere.</summary>
    public void RunTo(float x, float z, float near = 1.2f)
    {
        for (var i = 0; GameRun.IsPlaying; i++)
        {
            var way = new Vector2(x - Place.X, z - Place.Z);
            if (way.Length() < near)
                break;
            Assert.True(i < 60 * 40, $"The child never came to {x}, {z}; it stands at {Place:0.0}.");
            if (i % (way.Length() < 4 ? FramesNearBy : FramesToNextLook) == 0)
            {
                Input.Devices.Set(Key.W, false);
                FindFirst<PawnInputController>()!.FreeLookCamera!.Heading.Value = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI;
                Frames(2);
            }
            Input.Devices.Set(Key.W, true);
            Frames(1);
        }
        Input.Devices.Set(Key.W, false);
        Frames(2);
    }

    private void Frames(int count)
    {
        run.Frames(count);
        Seconds += count / 60f;
    }
}
