namespace Vorn.Project;

/// <summary>The stars along the tower's ramp: one burns for each word star of the child, all of them at night.</summary>
public sealed class StarLine : Component, IWordStarProfileView, ITimeOfDayChangedHandler
{
    private const int Count = 28;

    private readonly MeshRenderer[] _stars = new MeshRenderer[Count];
    private Material _lit = null!, _dark = null!;
    private int _wordStars;
    private bool _isNight;

    /// <summary>How many burn.</summary>
    public int Lit => _isNight ? Count : Math.Min(_wordStars, Count);

    public void WordStarsChanged(int stars, bool beforeAreaEnter)
    {
        _wordStars = stars;
        Show();
    }

    public void TimeOfDayChanged(SceneTimeOfDay timeOfDay)
    {
        _isNight = timeOfDay == SceneTimeOfDay.Night;
        Show();
    }

    protected override void OnCreated()
    {
        _lit = new() { Name = "Burning", Tint = Color.Hex(0xffd23c), Glow = 0.85f };
        _dark = new() { Name = "Waiting", Tint = Color.Hex(0xd8ccb4) };
        var builder = new MeshBuilder { LeastOccluder = float.PositiveInfinity };
        builder.Star(0.5f, 0.16f);
        var mesh = builder.Build("Star");
        for (var i = 0; i < Count; i++)
        {
            // Along the outer edge of the ramp, a little above its rail.
            var share = (i + 0.5f) / Count;
            var (sine, cosine) = MathF.SinCos((-60 + 490 * share) * MathF.PI / 180);
            var star = new Entity("Star", Transform);
            star.Transform.LocalPosition = new(7.25f * cosine, 0.75f + 12 * share, 7.25f * sine);
            star.Transform.LocalRotation = Angles.Facing(new(cosine, 0, sine), Vector3.UnitY);
            _stars[i] = star.Add<MeshRenderer>();
            _stars[i].Mesh = mesh;
        }
        Show();
    }

    private void Show()
    {
        // Told before it ever woke, it catches up when it does.
        if (_lit == null)
            return;
        for (var i = 0; i < Count; i++)
            _stars[i].SharedMaterial = i < Lit ? _lit : _dark;
    }
}
