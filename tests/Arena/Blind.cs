/*
 * Lets a simulated child run through a town without aim and prints how often, and in which
 * squares, it dies. Run builds the town and the child, then for each step sets the stick, advances
 * the game by one frame and compares the death state with that of the frame before. It opens
 * neither game loop nor content itself: both must be current before the call. Time is the game's
 * own, so a minute means about 3,000 steps of a fiftieth of a second, however long they take.
 */
using Vorn.Project.Pawn;

/// <summary>A child that looks nowhere: always at full speed, somewhere else every few seconds, jumping now and then. Says where it gets wet.</summary>
internal static class Blind
{
    private const float Step = 1 / 50f, Shortest = 1, Longest = 4, Cell = 8;

    /// <summary>Seconds until it begins anew in another street, so that all of the town has its share.</summary>
    private const float Stays = 30;

    public static void Run(string name, float minutes)
    {
        var plan = Content.Current.Get<Town>(name);
        var town = new Entity("town");
        town.SetActive(false);
        // The member is looked up by its name as text: renaming it compiles, but First then throws
        // here. The entity stays inactive until the plan is in.
        AuthoredMember.Of(typeof(TownScenery)).First(static member => member.Name == "_town").Set(town.Add<TownScenery>(), plan);
        town.Add<TownPlay>();
        town.SetActive(true);
        var (pawn, hands) = AddChild(plan.Plan.Spawn);
        // The fixed seed throws the same dice in every run, so that two runs can be compared.
        var (dice, stick, until) = (new Random(7), Vector2.UnitY, 0.0);
        var falls = new Dictionary<(float X, float Z), int>();
        var (wasDead, again, back) = (false, 0, double.NegativeInfinity);
        // Neighbouring points make a stretch: four points give three. Each stretch is drawn
        // equally often, whatever its length.
        var streets = plan.Plan.Streets.SelectMany(static street => street.Points.Zip(street.Points.Skip(1))).ToArray();
        var moves = 0.0;
        for (var time = 0f; time < minutes * 60; time += Step)
        {
            // A move that falls due while the child is dead waits for the first frame in which it
            // lives again.
            if (Time.Now > moves && !pawn.DeathHandler!.IsDead)
            {
                var (from, to) = streets[dice.Next(streets.Length)];
                pawn.Motor.Teleport(Vector3.Lerp(from, to, dice.NextSingle()) + new Vector3(0, 0.1f, 0), Quaternion.Identity);
                moves = Time.Now + Stays;
            }
            if (Time.Now > until)
            {
                // Sine and cosine of one angle make a direction of length 1, so the stick is
                // pushed equally far every way.
                var (sine, cosine) = MathF.SinCos(dice.NextSingle() * MathF.Tau);
                (stick, until) = (new(sine, cosine), Time.Now + float.Lerp(Shortest, Longest, dice.NextSingle()));
                if (dice.Next(3) == 0)
                    pawn.Motor.Jump();
            }
            hands.SetInputState(new() { IsDown = true, Direction = stick, InMaxZone = true, IsOutsideDeadZone = true });
            GameLoop.Current.Frame(Step);
            var isDead = pawn.DeathHandler!.IsDead;
            // Only the change from alive to dead counts, or one death would be counted in every
            // frame it lasts.
            if (isDead && !wasDead)
            {
                // Floor rather than cutting off, so that squares below zero are as wide as the
                // others: X of -3 belongs to -8, X of 3 to 0.
                var at = (MathF.Floor(pawn.WorldPosition.X / Cell) * Cell, MathF.Floor(pawn.WorldPosition.Z / Cell) * Cell);
                falls[at] = falls.GetValueOrDefault(at) + 1;
                // Before the first return, back is minus infinity, so the first fall is never a
                // quick one.
                again += Time.Now - back < 3 ? 1 : 0;
            }
            back = wasDead && !isDead ? Time.Now : back;
            wasDead = isDead;
        }
        Console.WriteLine($"{name}: wet {falls.Values.Sum() / minutes:0.0} times a minute, {again / minutes:0.0} of them within 3 s of coming back");
        Console.WriteLine("    " + string.Join(", ", falls.OrderByDescending(static fall => fall.Value).Take(12).Select(static fall => $"{fall.Key.X:0},{fall.Key.Z:0}: {fall.Value}")));
    }

    private static (PawnController Pawn, PawnInputController Hands) AddChild(TownSpot spawn)
    {
        var player = Instantiate(Content.Current.Template("Player"));
        var (pawn, hands) = (player.GetInChildren<PawnController>()!, player.GetInChildren<PawnInputController>()!);
        var fader = Instantiate(Content.Current.Get<Entity>("interface/ScreenFader")).Get<ScreenFaderView>()!;
        var start = new PawnTeleporter.TeleportData(spawn.At, Angles.ToRotation(0, spawn.Yaw, 0));
        // The teleporter comes before the death handler, which is given it.
        var teleporter = pawn.Motor.Teleporter = new(pawn, hands, fader) { SpawnLocation = start };
        pawn.DeathHandler = new(pawn, hands, teleporter, null, Content.Current.Get<GameConfig>("GameConfig").DeathHandlerConfig);
        pawn.Teleport(start.Position, start.Rotation);
        hands.InControl = true;
        return (pawn, hands);
    }
}
