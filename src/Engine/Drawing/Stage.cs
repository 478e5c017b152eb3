/*
 * Holds the renderers, cameras, lights and mood of the running loop and draws them in its Draw
 * phase. Renderers come and go through Add and Remove as they are enabled and disabled. Each Draw
 * moves the mood's blend on, sorts the cameras and fills one shared list per camera, which the
 * window's painter then paints.
 */
using System.Numerics;

namespace Vorn.Engine;

/// <summary>Everything in the running loop that has to do with what is seen; draws it when there is a window.</summary>
internal sealed class Stage
{
    private readonly List<Renderer> _renderers = [];
    /// <summary>
    /// Each renderer's index in _renderers. Both must change together; this spares Remove a search
    /// and lets Add notice duplicates.
    /// </summary>
    private readonly Dictionary<Renderer, int> _places = [];
    private readonly DrawList _list = new();
    private Mood _from = Mood.Day, _to = Mood.Day;
    private double _blendStart, _blendLength;

    public Stage()
    {
        GameLoop.Current.Add(Phase.Draw, Draw);
        GameLoop.Current.Add(Phase.Draw, Once.Clear, order: 1000);
    }

    public List<Camera> Cameras { get; } = [];
    public List<Light> Lights { get; } = [];
    public IReadOnlyList<Renderer> Renderers => _renderers;
    public Dictionary<string, Vector4> Values { get; } = [];
    public Color Ambience { get; set; } = Color.White;
    public OnceList Once { get; } = new();
    public bool IsCovered { get; set; }
    public event Action<Camera>? Looking;

    /// <summary>Whether the screen shows anything of the world.</summary>
    public bool IsSeen => !IsCovered && MainCamera != null;

    /// <summary>Counts changes among things that never move, whose shadows are kept.</summary>
    public int GroundVersion { get; private set; }

    public Mood Mood { get; private set; } = Mood.Day;

    /// <summary>
    /// Cameras with a target don't count. The tag outweighs the order: a tagged camera of order 100
    /// beats an untagged one of order -5, which ranks at 2^40 - 5. Equal ranks keep the earlier in
    /// the list.
    /// </summary>
    public Camera? MainCamera
    {
        get
        {
            Camera? main = null;
            foreach (var camera in Cameras)
                if (camera.Target == null && (main == null || Rank(camera) < Rank(main)))
                    main = camera;
            return main;

            static long Rank(Camera camera) => (camera.Entity.Tag == "MainCamera" ? 0 : 1L << 40) + camera.Order;
        }
    }

    public void Add(Renderer renderer)
    {
        if (!_places.TryAdd(renderer, _renderers.Count))
            return;
        _renderers.Add(renderer);
        GroundVersion += renderer.Entity.IsStatic ? 1 : 0;
    }

    public void Remove(Renderer renderer)
    {
        if (!_places.Remove(renderer, out var at))
            return;
        // The last renderer fills the gap: removing B from A, B, C, D leaves A, D, C, so the order
        // is not kept.
        var last = _renderers[^1];
        _renderers[at] = last;
        _renderers.RemoveAt(_renderers.Count - 1);
        if (last != renderer)
            _places[last] = at;
        GroundVersion += renderer.Entity.IsStatic ? 1 : 0;
    }

    /// <summary>
    /// Starts from the mood as it is now, so interrupting a blend causes no jump.
    /// </summary>
    public void BlendTo(Mood mood, float seconds)
    {
        (_from, _to, _blendStart, _blendLength) = (Mood, mood, Time.RealNow, seconds);
        if (seconds <= 0)
            Mood = mood;
    }

    private void Draw()
    {
        if (_blendLength > 0)
        {
            var share = (float)Math.Min(1, (Time.RealNow - _blendStart) / _blendLength);
            // Eases in and out: a share of 0.25 becomes 0.156, while 0.5 stays 0.5.
            Mood = Mood.Lerp(_from, _to, share * share * (3 - 2 * share));
            if (share >= 1)
                _blendLength = 0;
        }
        // List.Sort is not stable; the id keeps cameras of equal order from changing places.
        Cameras.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.InstanceId.CompareTo(b.InstanceId));
        // Pictures that others show are drawn first.
        foreach (var toTexture in (ReadOnlySpan<bool>)[true, false])
            for (var i = 0; i < Cameras.Count; i++)
                if (Cameras[i].Target != null == toTexture && (toTexture || !IsCovered))
                    Draw(Cameras[i]);
    }

    private void Draw(Camera camera)
    {
        Looking?.Invoke(camera);
        _list.Fill(this, camera);
        Window.Current?.Painter.Paint(this, _list);
    }
}
