namespace Vorn.Gallery.Pages;

/// <summary>The player in tight corners of Starwick: what does the camera do with a wall behind the child?</summary>
internal sealed class Corners : Page
{
    public override string Hint => "Played as the game is. N goes to the next corner.";

    public override void Open()
    {
        TownScenery.Place(Content.Current.Get<Town>("Starwick"), new Entity("town").Transform);
        RealPlayer.Add(default).Entity.Add<Tour>();
    }

    private sealed class Tour : Component
    {
        /// <summary>Feet, and where the child looks: away from what stands behind it.</summary>
        private static readonly (Vector3 At, float Facing)[] Places =
            [(new(20, -6, -44), 180), (new(20, -6, -44), 270), (new(20, -6, -44), 0), (new(20, -6, -44), 90),
                // Along a row of houses at the town's rim, with the sea behind it.
                (new(-59.6f, 0, -12), 40), (new(-59.6f, 0, -12), 150)];

        private int _next;
        private double _since = double.NegativeInfinity;

        protected override void OnFrame()
        {
            if (Time.Now - _since < 2 && !Input.WasPressed(Key.N))
                return;
            var (at, facing) = Places[_next++ % Places.Length];
            var pawn = Get<PawnController>()!;
            pawn.Teleport(at + new Vector3(0, 0.1f, 0), Angles.ToRotation(0, facing, 0));
            pawn.Motor.KillVelocity();
            _since = Time.Now;
        }
    }
}
