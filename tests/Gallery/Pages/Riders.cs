/*
 * Sets a figure on each configured vehicle and lets it repeat the same moves. Open hangs a handler
 * on each model and starts its loading; when the model is there, the handler adds a Ride, which
 * plays the timed Moves on that figure. Each Ride keeps its own clock, so figures that load later
 * run later.
 */
using Vorn.Project.Pawn;

namespace Vorn.Gallery.Pages;

/// <summary>A child on every vehicle there is: each pushes off, jumps, and swings its brush twice.</summary>
internal sealed class Riders : Page
{
    public override float Ripens => 3;

    public override void Open()
    {
        Floor(30, 16);
        var game = Content.Current.Get<GameConfig>("GameConfig");
        var vehicles = game.GearConfig.Vehicles;
        for (var i = 0; i < vehicles.Count; i++)
        {
            var place = new Entity(vehicles[i].ItemId).Transform;
            // Two apart and centred on 0: four vehicles would stand at -3, -1, 1 and 3.
            place.Place(new((i - (vehicles.Count - 1) / 2f) * 2, 0, 0), Angles.ToRotation(0, 50, 0));
            var character = game.DefaultCharacters[i % game.DefaultCharacters.Count];
            var body = new PawnGraphicsController(game, place, isMenuContext: false);
            // Hung on before RefreshModel, so that a model which loads at once is not missed.
            body.OnPawnGraphicsFullyLoaded += static (graphics, _) =>
            {
                graphics.PawnModel.SetParkourMode(false);
                graphics.Entity.Add<Ride>();
            };
            body.RefreshModel(character.ItemId, character.DefaultGearSet.CloneWithItem(vehicles[i]));
        }
        Look(new(0, 0.8f, 0), distance: 5, height: 1.6f, heading: 180).ClearView = 0;
    }

    private sealed class Ride : Component
    {
        /// <summary>
        /// Must stay in order of time, since only the entry at _next is looked at.
        /// </summary>
        private static readonly (double At, Action<PawnGraphics, Animator> Do)[] Moves =
        [
            (0.8, static (_, body) => body.SetFloat("AccelerationZ", 1)), (1.2, static (_, body) => body.SetFloat("AccelerationZ", 0)),
            (2.5, static (child, _) => child.Jump()), (3.5, static (child, _) => child.Attack(0)), (4, static (child, _) => child.Attack(1)),
        ];

        private double _started;
        private int _next;

        protected override void OnStarted() => _started = Time.Now;

        protected override void OnFrame()
        {
            // At most one move a frame, so a late one catches up on the next. After the last, the
            // round starts again once 5 seconds are over.
            if (_next < Moves.Length && Time.Now - _started >= Moves[_next].At)
                Moves[_next++].Do(Get<PawnGraphics>()!, Get<Animator>()!);
            else if (_next == Moves.Length && Time.Now - _started > 5)
                (_next, _started) = (0, Time.Now);
        }
    }
}
