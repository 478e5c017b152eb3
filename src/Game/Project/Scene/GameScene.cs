using Vorn.Project.Pawn;

namespace Vorn.Project;

/// <summary>
/// What every part of the game scene may use; all of it is there before the first part is built. A part that needs another part
/// takes it by its constructor.
/// </summary>
public sealed class GameScene(
    GameContext context, WordActivityController words, HudView hud, PawnController pawn, PawnInputController pawnInput, GameInput input, Camera camera) : IDisposable
{
    public GameContext Context => context;
    public GameConfig Config => context.GameConfigService.Value;
    public AccountController Account => context.AccountController;
    public ProfileController Profile => context.ProfileController;
    public ProjectAnalytics Analytics => context.Analytics;
    public PopupViewController Popups => context.PopupViewController;
    public ScreenViewController Screens => ScreenViewController.Instance;

    /// <summary>What there is to learn today.</summary>
    public WordActivityController Words => words;
    public HudView Hud => hud;
    public PawnController Pawn => pawn;
    public PawnInputController PawnInput => pawnInput;
    public GameInput Input => input;
    public Camera Camera => camera;
    public GameStateMachine States { get; } = new();

    /// <summary>Ends with the scene.</summary>
    public Listening Listening { get; } = new();

    /// <summary>Asked to forget the child before, in this order.</summary>
    public List<IProfileSwitchHandler> ProfileSwitchHandlers { get; } = [];

    /// <summary>One category of the developer console each.</summary>
    public List<IDebugCategory> Options { get; } = [];

    public void Dispose()
    {
        Listening.Dispose();
        States.Discard();
    }
}
