using Vorn.Core;
using Vorn.Project.Pawn;
using Vorn.Project.TriggerSystem;

namespace Vorn.Gallery;

/// <summary>Tools at work, each as a designer would place it: a template below templates/workshops is a page, and what stands in it has its name on a sign.</summary>
internal sealed class Workshop(string name) : Page
{
    private const float BeatSeconds = 2.5f;

    public Workshop() : this("") { }

    public override string Title => TitleOf(name);
    public override string Hint => "W, A, S, D and Space: walk in and try them.";
    public override float Ripens => 4;

    public override IEnumerable<Page> Pages => Tool.Workshops.Where(static shop => shop != WidgetShop.Name).Select(static shop => new Workshop(shop));

    public static string TitleOf(string name) => "Workshop " + name;

    public override void Open()
    {
        Floor(40, 30);
        // The back row stands on a terrace, where it is seen above the front one.
        Things.Box(new(0, 0.75f, 8.5f), new(22, 1.5f, 6.4f), 0xc9b48c);
        Things.Box(new(0, 0.62f, 4.1f), new(1.6f, 0.2f, 3.4f), 0xe6b78a, turn: new(-27, 0, 0));
        var pawn = RealPlayer.Add(new(0, 0.1f, -6));
        var place = Instantiate(Content.Current.Template("workshops/" + name)).Transform;
        foreach (var exhibit in place.Children.ToArray())
        {
            var sign = Instantiate(Content.Current.Template("WorkshopSign")).Transform;
            sign.Position = exhibit.Position + new Vector3(0, 0.22f, -1.8f);
            sign.Entity.GetInChildren<Label>()!.Text = exhibit.Name;
        }
        place.Entity.Add<AreaLife>();
        OpenDoors(place, pawn);
    }

    /// <summary>In the game a door leads into another area; here it leads only to its other side, with the same question.</summary>
    private static void OpenDoors(Transform place, PawnController pawn)
    {
        var popups = new PopupViewController(ScreenViewController.Instance, Content.Current.Get<Entity>("interface/SignedPopup").Get<PopupView>()!);
        var hud = new Entity("Questions").Add<HudView>();
        hud.Construct(null, null, null, popups);
        FindFirst<GameInput>()!.HookUp(popups);
        foreach (var door in place.Entity.GetAllInChildren<AreaDoorTeleporter>())
            door.ArMarker.InteractHandler = () =>
            {
                door.Leave(hud, () =>
                {
                    pawn.Teleport(door.PawnSpawnLocation.Transform.Position, door.PawnSpawnLocation.Transform.Rotation, requestFade: true);
                    door.ArMarker.SetActive(true);
                });
                return true;
            };
    }

    /// <summary>What the game does for an area while somebody plays, and a signal from everything called Beat now and then.</summary>
    private sealed class AreaLife : Component
    {
        private double _lastBeat;

        protected override void OnStarted()
        {
            foreach (var handler in FindAll<IAreaLogicHandler>(includeInactive: true))
            {
                handler.AreaEntered(default, null!);
                handler.OnEnabledForFrameUpdateChanged(true);
            }
        }

        protected override void OnStep()
        {
            foreach (var handler in FindAll<IAreaLogicHandler>())
                handler.FrameFixedUpdate();
            if (Time.Now - _lastBeat < BeatSeconds)
                return;
            _lastBeat = Time.Now;
            foreach (var beat in GetAllInChildren<TriggerBase>().Where(static beat => beat.Name == "Beat"))
                beat.EmitTrigger();
        }
    }
}
