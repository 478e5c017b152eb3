/*
 * Turns the data of a town into entities below one parent. Place runs once when the component is
 * created, or when called directly, and goes through the town's lists, handing each kind of part
 * to its own helper. What is left to do per frame lies with components put on the entities:
 * TownBoard switches a board on and off by the camera's place, and TownMover poses a part from the
 * clock. Moving parts without a mesh go to TownEffects, which chooses by the entity's name.
 */
namespace Vorn.Project;

/// <summary>Puts a town into the scene: what is seen, what is solid, the lamps and what moves by itself.</summary>
public sealed class TownScenery : Component
{
    /// <summary>Small parts are drawn up to here.</summary>
    private const float DetailReach = 45;

    [Authored] private Town _town = null!;

    public Town Town => _town;

    protected override void OnCreated() => Place(_town, Transform);

    /// <summary>Builds everything below <paramref name="parent"/>, which stands at the origin.</summary>
    public static void Place(Town town, Transform parent)
    {
        foreach (var mesh in town.Body)
            AddGround(mesh, parent);
        foreach (var mesh in town.Detail)
        {
            // Detail is built like the body, then the returned renderer is cut back: no shadow,
            // and a limited reach.
            var detail = AddGround(mesh, parent);
            (detail.CastsShadow, detail.Reach) = (false, DetailReach);
        }
        foreach (var mesh in town.Cloth)
            AddGround(mesh, parent);
        foreach (var group in town.Solids.Groups)
            AddSolids(group, parent);
        foreach (var lamp in town.Lamps)
        {
            var light = new Entity("Lamp", parent).Add<Light>();
            light.Transform.Position = lamp;
            (light.Kind, light.Halo) = (LightKind.Baked, 2.2f);
        }
        foreach (var part in town.Moving)
            AddMoving(part, parent);
        foreach (var lettering in town.Letterings)
            AddLettering(lettering, parent);
        if (!town.Plan.HasSnow)
            new Entity("Air", parent).Add<TownAir>();
    }

    private static void AddLettering(TownLettering lettering, Transform parent)
    {
        // The largest letters of the page are half a metre high; larger boards grow them.
        var unit = 0.01f * MathF.Max(1, lettering.Height / 0.72f);
        var board = new Entity("Board", parent);
        board.SetActive(false);
        // The scale in the matrix is dropped; a board's size comes from Width and Height instead.
        Matrix4x4.Decompose(lettering.Place, out _, out var rotation, out var position);
        board.Transform.Place(position, rotation);
        board.Transform.LocalScale = new(unit);
        var canvas = Canvas.Create(lettering.Text, kind: CanvasKind.World, parent: board.Transform);
        // Dividing by the scale keeps the board's size in the world as given. A height of 1.44
        // gives a unit of 0.02 and 72 canvas units; 0.36 keeps the unit at 0.01 and gets 36.
        canvas.Rect.Size = new Vector2(lettering.Width, lettering.Height) / unit;
        if (lettering.Opens)
        {
            canvas.Entity.Add<CanvasGroup>();
            canvas.Entity.Add<FadesNearCamera>();
        }
        var label = new Entity("Word", canvas.Transform).Add<Label>();
        // Takes the rect that the label may have brought along, so that there are not two.
        var rect = label.Entity.Get<UiRect>() ?? label.Entity.Add<UiRect>();
        rect.Size = canvas.Rect.Size;
        (label.Text, label.Weight, label.Size, label.Overflow) = (lettering.Text, "Bold", "page", TextOverflow.Shrink);
        // The watcher sits beside the board, not on it, so switching the board off leaves the
        // watcher running to switch it on again.
        new Entity("Board sight", parent).Add<TownBoard>().Board = board;
    }

    private static MeshRenderer AddGround(Mesh mesh, Transform parent)
    {
        // No position is set, so the vertices must already be in the parent's coordinates.
        var renderer = new Entity(mesh.Name, parent) { IsStatic = true }.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        return renderer;
    }

    private static void AddSolids(TownSolids.Group group, Transform parent)
    {
        var entity = new Entity("Ground " + group.Surface, parent) { IsStatic = true };
        // Awnings make way for the camera: below them it would have no room behind the child.
        if (group.Surface == "awning")
            entity.Layer = GameLayers.IgnoredByVCamCollider;
        // The surface name becomes the id: "grass" gives "Grass", while "stone" gives "Concrete".
        // The content test applies to all the surfaces listed; without content the colliders are
        // still built.
        if (group.Surface is "stone" or "grass" or "sand" or "dirt" or "snow" or "powder" or "ice" && Scenes.Source is Content)
            entity.Add<GroundModifier>().SetUp(Content.Current.Get<GroundModifierId>(group.Surface == "stone" ? "Concrete" : char.ToUpperInvariant(group.Surface[0]) + group.Surface[1..]));
        foreach (var box in group.Boxes)
        {
            var collider = entity.Add<BoxCollider>();
            (collider.Center, collider.Size) = (box.Center, box.Size);
        }
        if (group.Mesh.TriangleCount > 0)
            entity.Add<MeshCollider>().Mesh = group.Mesh.Build(entity.Name);
    }

    private static void AddMoving(TownMovingPart part, Transform parent)
    {
        var entity = new Entity(part.Name, parent);
        Matrix4x4.Decompose(part.Place, out _, out var rotation, out var position);
        // Must come before the mover starts and before the effects are added: the one keeps this
        // pose as its home, the other lifts the fountain from it.
        entity.Transform.Place(position, rotation);
        if (part.Mesh == null)
        {
            TownEffects.Add(entity);
            return;
        }
        var renderer = entity.Add<MeshRenderer>();
        (renderer.Mesh, renderer.CastsShadow) = (part.Mesh, part.Name is not ("Clouds" or "Regatta" or TownGlass.RoofName));
        // Measures the diagonal of the bounds: a cube of 0.5 has 0.87 and is cut off early, one of
        // 0.6 has 1.04 and is not.
        if (part.Mesh.Bounds.Size.Length() < 1)
            renderer.Reach = DetailReach;
        entity.Add<TownMover>().Motion = part.Motion;
    }
}

/// <summary>Shows a board's word only to those who are near enough to read it, and stand before it.</summary>
internal sealed class TownBoard : Component
{
    private const float Reach = 52;

    /// <summary>Metres that the camera only goes in a cut.</summary>
    private const float Leap = 5;

    /// <summary>
    /// Where the camera was at the last check, not in the last frame, so slow movement adds up
    /// until it counts as a leap.
    /// </summary>
    private Vector3 _eye;

    public Entity Board { get; set; } = null!;

    protected override void OnFrame()
    {
        if (Camera.Main?.Transform.Position is not { } eye)
            return;
        // One board after the other looks up; a fifth of a second is soon enough.
        if ((Time.Frame + InstanceId) % 12 != 0 && Vector3.DistanceSquared(eye, _eye) < Leap * Leap)
            return;
        // Reached on every twelfth frame, shifted by the instance id so that boards take turns, or
        // at once after a leap of 5 metres or more.
        _eye = eye;
        var away = eye - Board.Transform.Position;
        // The word is read from the side that Forward points away from. With Forward along +z, an
        // eye 10 metres towards -z gives -10 and shows the board; one towards +z hides it.
        Board.SetActive(away.LengthSquared() < Reach * Reach && Vector3.Dot(away, Board.Transform.Forward) < 0);
    }
}

/// <summary>Turns, bobs and sways a part of the scenery.</summary>
internal sealed class TownMover : Component
{
    /// <summary>
    /// The resting pose, read once at the start. Frames are worked out from it, so no error adds
    /// up.
    /// </summary>
    private Vector3 _home;
    private Quaternion _rotation;
    private float _phase;

    public TownMotion Motion { get; set; }

    [Authored] public Vector3 Spin { get => Motion.Spin; set => Motion = Motion with { Spin = value }; }
    [Authored] public float Bob { get => Motion.Bob; set => Motion = Motion with { Bob = value }; }

    protected override void OnStarted()
    {
        (_home, _rotation) = (Transform.LocalPosition, Transform.LocalRotation);
        // Neighbours do not move in step.
        _phase = _home.X * 0.7f + _home.Z * 1.3f;
    }

    protected override void OnFrame()
    {
        var time = (float)Time.Now;
        var sway = new Vector3(0, 0, Motion.Sway * MathF.Sin(time * 1.1f + _phase));
        // The angle is speed times the whole time, not a sum of frames, so it does not depend on
        // the frame rate. With the resting rotation on the left, the part turns about its own
        // axes.
        Transform.LocalRotation = _rotation * Angles.ToRotation(Motion.Spin * time + sway);
        if (Motion.Bob > 0)
            Transform.LocalPosition = _home + new Vector3(0, Motion.Bob * MathF.Sin(time * 1.4f + _phase), 0);
    }
}

/// <summary>Steam and water of the scenery.</summary>
internal static class TownEffects
{
    /// <summary>
    /// Names without a branch of their own end as the fountain, so a new kind of effect needs its
    /// branch, with a return, above that.
    /// </summary>
    public static void Add(Entity entity)
    {
        if (entity.Name == "Pigeons")
        {
            entity.Add<TownFlock>();
            return;
        }
        var particles = entity.Add<ParticleSystem>();
        (particles.Loops, particles.Duration) = (true, 10);
        if (entity.Name == "Steam")
        {
            (particles.Rate, particles.Lifetime, particles.Speed, particles.Size, particles.Angle) = (4, new(3, 4), new(0.8f, 1.2f), new(0.9f, 1.6f), 12);
            (particles.Picture, particles.Glow) = (ParticlePicture.Puff, 0.2f);
            particles.SizeOverLife = Curve.Linear((0, 0.4f), (1, 1.8f));
            // Clear at both ends, so that puffs neither pop in nor vanish at a stroke.
            particles.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.2f, Color.White.WithAlpha(0.8f)), (1, Color.White.WithAlpha(0)));
            return;
        }
        if (entity.Name == "Smoke")
        {
            (particles.Rate, particles.Lifetime, particles.Speed, particles.Size, particles.Angle) = (1.4f, new(4, 6), new(0.7f, 1), new(0.7f, 1.1f), 8);
            (particles.Picture, particles.Glow, particles.Force) = (ParticlePicture.Puff, 0, new(0.16f, 0.02f, 0.2f));
            particles.SizeOverLife = Curve.Linear((0, 0.4f), (1, 2.4f));
            particles.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.15f, Color.White.WithAlpha(0.6f)), (1, Color.White.WithAlpha(0)));
            return;
        }
        if (entity.Name == "Portal")
        {
            (particles.Rate, particles.Lifetime, particles.Speed, particles.Size, particles.Spin) = (9, new(1.4f, 2.2f), new(0.2f, 0.5f), new(0.12f, 0.26f), new(-60, 60));
            (particles.Shape, particles.Box, particles.Picture) = (ParticleShape.Box, new(3.4f, 3, 0.5f), ParticlePicture.Star);
            particles.Colors = [Color.Hex(0xffe27a), Color.White, Color.Hex(0xffc52e)];
            particles.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.3f, Color.White), (1, Color.White.WithAlpha(0)));
            return;
        }
        // A fountain: drops rise from the upper bowl and fall back.
        (particles.Rate, particles.Lifetime, particles.Speed, particles.Size, particles.Angle, particles.MaxCount) = (70, new(1, 1.1f), new(4.6f, 5), new(0.09f, 0.16f), 17, 100);
        (particles.Radius, particles.Force, particles.Glow) = (0.05f, new(0, -9.81f, 0), 0.3f);
        particles.Colors = [Color.Hex(0xd8f6ff), Color.Hex(0xa8e4fa), Color.White];
        // Added to the pose already set, so it must run once. Drops leaving straight up at 4.6 to
        // 5 climb 1.1 to 1.3 metres and are back at this height after about a second, which is
        // roughly their lifetime.
        entity.Transform.LocalPosition += new Vector3(0, 1.6f, 0);
    }
}
