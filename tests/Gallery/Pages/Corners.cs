using Vorn.Project.Game;
using Vorn.Project.Pawn;

namespace Vorn.Gallery.Pages;

/// <summary>The player itself in Starwick, without anything else of the game: for the feel of running, and for tight corners.</summary>
internal sealed class Corners : Page
{
    public override string Hint => "Played as the game is. N goes to the next corner.";

    public override void Open()
    {
        TownScenery.Place(Content.Current.Get<Town>("Starwick"), new Entity("town").Transform);
        var player = Instantiate(Content.Current.Template("Player"));
        var (pawn, hands) = (player.GetInChildren<PawnController>()!, player.GetInChildren<PawnInputController>()!);
        var game = Content.Current.Get<GameConfig>("GameConfig");
        var body = new PawnGraphicsController(game, pawn.PawnGraphicsRoot, isMenuContext: false);
        body.OnPawnGraphicsFullyLoaded += (graphics, _) => pawn.RegisterPawnGraphics(graphics);
        body.RefreshModel(game.DefaultCharacters[0].ItemId, null);

        var hud = Instantiate(Content.Current.Template("Hud")).Get<HudView>()!;
        var input = player.GetInChildren<GameInput>()!;
        input.Construct(hud, pawn, hands);
        input.SetActionMapEnabledState(GameInput.ActionMaps.PawnActions, true);
        input.SetDisabledInputState(GameInput.DisabledInput.None, "gallery");
        hands.InControl = true;
        hud.Entity.SetActive(false);
        hud.Entity.SetActive(false);
        pawn.Entity.Add<Tour>().Begin(pawn);
    }

    private sealed class Tour : Component
    {
        /// <summary>Feet, and where the child looks: away from what stands behind it.</summary>
        private static readonly (Vector3 At, float Facing)[] Places =
        [
            (new(20, -6, -44), 0), (new(20, -6, -44), 90), (new(20, -6, -44), 180), (new(20, -6, -44), 270),
        ];

        private PawnController _pawn = null!;
        private int _next;
        private double _since = double.NegativeInfinity;

        public void Begin(PawnController pawn) => _pawn = pawn;

        protected override void OnFrame()
        {
            if (Time.Now - _since < 2 && !Input.WasPressed(Key.N))
                return;
            var (at, facing) = Places[_next++ % Places.Length];
            _pawn.Teleport(at + new Vector3(0, 0.1f, 0), Angles.ToRotation(0, facing, 0));
            _pawn.Motor.KillVelocity();
            _since = Time.Now;
        }
    }
}
