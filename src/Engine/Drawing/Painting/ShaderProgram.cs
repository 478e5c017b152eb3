/*
 * Builds a vertex and a fragment shader from embedded resources and sends them values by name. The
 * constructor joins the sources behind a common header, and the setters find each uniform through
 * Place, which remembers its location. Values land in whichever program is enabled, so Use has to
 * come before Set, and another program's Use redirects what follows.
 */
using System.Numerics;
using Raylib_cs;

namespace Vorn.Engine;

/// <summary>A program on the graphics card, out of the files in Shaders. Values go to the one that is in use.</summary>
internal sealed unsafe class ShaderProgram
{
    private readonly Dictionary<string, int> _places = [];
    private readonly Shader _shader;

    /// <param name="vertex">File names; what several programs share comes first.</param>
    /// <param name="words">What the files ask for: COPIES, WATER, SHADOWS, LIGHTS.</param>
    public ShaderProgram(string[] vertex, string[] fragment, params string[] words)
    {
        _shader = Raylib.LoadShaderFromMemory(Source(vertex, words), Source(fragment, words));
        // raylib hands back its default shader when compiling or linking fails, so that id is the
        // sign of failure.
        if (_shader.Id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException($"The graphics card does not accept {vertex[^1]} and {fragment[^1]}; see the log.");
    }

    public void Use() => Rlgl.EnableShader(_shader.Id);

    public void Set(string name, float value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Float, 1);
    public void Set(string name, int value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Int, 1);
    public void Set(string name, Vector2 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec2, 1);
    public void Set(string name, Vector3 value) => Rlgl.SetUniform(Place(name), &value, (int)ShaderUniformDataType.Vec3, 1);
    public void Set(string name, Color value) => Set(name, new Vector3(value.R, value.G, value.B));

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* data = values)
            Rlgl.SetUniform(Place(name), data, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    public void Set(string name, ReadOnlySpan<Vector3> values)
    {
        fixed (Vector3* data = values)
            Rlgl.SetUniform(Place(name), data, (int)ShaderUniformDataType.Vec3, values.Length);
    }

    /// <summary>The library keeps its matrices the other way round.</summary>
    public void Set(string name, in Matrix4x4 value) => Rlgl.SetUniformMatrix(Place(name), Matrix4x4.Transpose(value));

    /// <summary>
    /// The sampler receives the slot number, not the texture's id. Slot 0 becomes active again
    /// because later texture calls act on the active slot.
    /// </summary>
    public void SetTexture(string name, int slot, uint id)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(id);
        Set(name, slot);
        Rlgl.ActiveTextureSlot(0);
    }

    /// <summary>
    /// A name the program lacks gives -1, which is remembered too; OpenGL ignores values sent
    /// there.
    /// </summary>
    private int Place(string name)
    {
        if (!_places.TryGetValue(name, out var place))
            _places[name] = place = Raylib.GetShaderLocation(_shader, name);
        return place;
    }

    /// <summary>
    /// GLSL wants #version before all else, and the words must be defined before the files that
    /// test them.
    /// </summary>
    private static string Source(string[] files, string[] words) =>
        "#version 330\n#extension GL_ARB_texture_gather : enable\n" + string.Concat(words.Select(word => $"#define {word}\n")) + string.Concat(files.Select(Read));

    private static string Read(string file)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream("shader." + file)
            ?? throw new FileNotFoundException($"There is no shader {file}.");
        // The line break keeps a file's last line from running into the next file's first.
        return new StreamReader(stream).ReadToEnd() + "\n";
    }
}
