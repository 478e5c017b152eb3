/*
 * Chooses, builds and feeds the shader program for lit meshes. Use collects the lamps, finds the
 * variant that fits, makes it current and sets its values; the caller draws right after. Variants
 * are built when first asked for and kept. The lamp list is refilled by each Use and read again
 * when the lamps are sent. SetAir also serves the flat and sky programs, so all of them share one
 * fog and sun direction.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Vorn.Engine;

/// <summary>
/// The programs that light meshes. Each comes with and without shadows, lamps and grain, since a processor that draws
/// pays for every line of a program whether it has an effect or not.
/// </summary>
internal sealed class LitPrograms(SunShadows shadows)
{
    private const int MostLights = 4;

    /// <summary>Of a kind, in the program as well.</summary>
    private const int MostBoxes = 8;

    /// <summary>
    /// The key holds each choice that Find turns into words. A new switch has to go into both, or
    /// two variants would share one program.
    /// </summary>
    private readonly Dictionary<(string Kind, bool HasGrain, bool HasShadows, bool HasLights), ShaderProgram> _programs = [];
    private readonly List<(Light Light, float Distance)> _near = [];
    /// <summary>
    /// Loaded on construction, so the graphics context must already exist by then.
    /// </summary>
    private readonly uint _grain = GrainPicture.Load();

    /// <param name="kind">GROUND, COPIES, WATER, CLOTH, PLAIN: ground that is small or far away, or OPENS: ground that makes way for the camera.</param>
    public void Use(string kind, Stage stage, in View view, bool hasGrain = false)
    {
        // Has to come before Find: whether any lamp was found decides between the variants with
        // and without LIGHTS.
        FindLights(stage, view.Eye);
        // The same condition under which Painter draws the shadow maps. If the two differed, the
        // program could read maps that weren't drawn for this view.
        var hasShadows = Quality.Shadows && view.Camera.Target == null;
        var program = Find(kind, hasGrain, hasShadows, _near.Count > 0);
        var mood = stage.Mood;
        program.Use();
        program.Set("viewProjection", view.ViewProjection);
        SetAir(program, mood, view);
        program.Set("sun", mood.Sun);
        var ambience = new Vector3(stage.Ambience.R, stage.Ambience.G, stage.Ambience.B);
        program.Set("skyLight", mood.SkyLight * ambience);
        program.Set("groundLight", mood.GroundLight * ambience);
        program.Set("night", mood.Night);
        program.Set("exposure", mood.Exposure);
        // Wrapped each hour before the cast, because a float grows coarser with size: just below
        // 3600 its steps are still about 0.00024.
        if (kind is "WATER" or "CLOTH")
            program.Set("time", (float)(Time.Now % 3600));
        if (kind == "WATER")
            program.Set("zenith", mood.Zenith);
        // Texture unit 3, since SetShadows takes 1 and 2.
        if (hasGrain)
            program.SetTexture("grainMap", 3, _grain);
        // CLOTH belongs here because Find adds the word OPENS to it.
        if (kind is "OPENS" or "CLOTH")
        {
            program.Set("subject", [new Vector4(view.Camera.Subject.At, view.Camera.Subject.Radius)]);
            SetBoxes(program, "walls", "wallFrom", "wallTo", view.Camera.LooksThrough);
            SetBoxes(program, "stays", "stayFrom", "stayTo", view.Camera.Stays);
        }
        if (hasShadows)
            SetShadows(program);
        if (_near.Count > 0)
            SetLights(program);
    }

    private static void SetBoxes(ShaderProgram program, string number, string low, string high, IReadOnlyList<Bounds> boxes)
    {
        // Boxes after the eighth are dropped, in the order of the list, not by distance.
        var count = Math.Min(boxes.Count, MostBoxes);
        Span<Vector3> from = stackalloc Vector3[count], to = stackalloc Vector3[count];
        for (var i = 0; i < count; i++)
            (from[i], to[i]) = (boxes[i].Min, boxes[i].Max);
        program.Set(number, count);
        program.Set(low, from);
        program.Set(high, to);
    }

    /// <summary>
    /// The callers make the program current before they come here.
    /// </summary>
    public static void SetAir(ShaderProgram program, in Mood mood, in View view)
    {
        program.Set("eye", view.Eye);
        program.Set("sunDirection", mood.SunDirection);
        program.Set("horizon", mood.Horizon);
        program.Set("haze", mood.Haze);
        program.Set("fog", new Vector2(mood.FogDensity, mood.FogStart));
    }

    private ShaderProgram Find(string kind, bool hasGrain, bool hasShadows, bool hasLights)
    {
        if (_programs.TryGetValue((kind, hasGrain, hasShadows, hasLights), out var program))
            return program;
        List<string> words = [kind];
        if (hasGrain)
            words.Add("GRAIN");
        // Cloth hangs where cameras fly: all of it makes way.
        if (kind == "CLOTH")
            words.Add("OPENS");
        if (hasShadows)
            words.Add("SHADOWS");
        if (hasLights)
            words.Add("LIGHTS");
        return _programs[(kind, hasGrain, hasShadows, hasLights)] = new(["lit.vert"], ["fog.glsl", "tone.glsl", "lit.frag"], [.. words]);
    }

    /// <summary>
    /// Only the ground map gets a matrix; the moving map is described relative to it by a scale and
    /// an offset.
    /// </summary>
    private void SetShadows(ShaderProgram program)
    {
        var (scale, offset) = shadows.Ground.To(shadows.Moving);
        program.Set("groundShadow", shadows.Ground.Matrix);
        program.Set("movingScale", scale);
        program.Set("movingOffset", offset);
        program.Set("texel", shadows.Ground.Texel);
        program.Set("shadowSize", new Vector2(shadows.Ground.Size, shadows.Moving.Size));
        program.SetTexture("groundShadowMap", 1, shadows.Ground.Texture);
        program.SetTexture("movingShadowMap", 2, shadows.Moving.Texture);
    }

    /// <summary>
    /// Leaves the usable lamps in _near, nearest first, so that SetLights can take them from the
    /// front. Squared distances give the same order without a root.
    /// </summary>
    private void FindLights(Stage stage, Vector3 eye)
    {
        _near.Clear();
        foreach (var light in CollectionsMarshal.AsSpan(stage.Lights))
            if (light.Kind != LightKind.Baked && light.Layers != LayerMask.None && light.Intensity > 0)
                _near.Add((light, Vector3.DistanceSquared(light.Position, eye)));
        _near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
    }

    private void SetLights(ShaderProgram program)
    {
        var count = Math.Min(MostLights, _near.Count);
        Span<Vector4> at = stackalloc Vector4[count], way = stackalloc Vector4[count];
        Span<Vector3> color = stackalloc Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var light = _near[i].Light;
            at[i] = new(light.Position, light.Range);
            // The angle is the full cone in degrees, so dividing by 360 halves it and turns it
            // into radians: 60 gives cos 30°, about 0.87. Other lamps get -1, the cosine of 180°,
            // which takes in all directions.
            way[i] = new(light.Transform.Forward, light.Kind == LightKind.Spot ? MathF.Cos(light.SpotAngle * MathF.PI / 360) : -1);
            color[i] = new Vector3(light.Color.R, light.Color.G, light.Color.B) * light.Intensity;
        }
        program.Set("lightCount", count);
        program.Set("lightAt", at);
        program.Set("lightWay", way);
        program.Set("lightColor", color);
    }
}
