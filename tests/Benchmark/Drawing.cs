/*
 * Compares the engine's time for a street with that of plain library calls for the same meshes.
 * Street loads the town, Show picks the meshes both sides can draw and copies them, and Material
 * builds the engine's shaders for the library's layout of vertex data. After some frames the
 * copies of the seen meshes are kept, and both ways are timed in turns. The camera must stand
 * still from then on, since the choice of meshes and the matrix in the material are made once.
 */
using Raylib_cs;
using Color = Vorn.Engine.Color;
using Mesh = Vorn.Engine.Mesh;

namespace Vorn.Benchmark;

/// <summary>A street of the town drawn by the engine, and the same meshes with the same light by the library's plain calls.</summary>
internal static unsafe class Drawing
{
    private const int Frames = 25;

    public static void Street(Report report)
    {
        using var loop = new GameLoop();
        using var window = Window.Open("Benchmark");
        // No row is added to the report, so a machine without a screen does not count as too slow.
        if (window == null)
        {
            Console.WriteLine("No screen: drawing is not measured.");
            return;
        }
        // The plain side draws each mesh once and has no pass for shadows, so the engine must do
        // without them too.
        Quality.Shadows = false;
        var town = Town.ReadFile(FindTown("Starwick"));
        var meshes = Show(town);
        var camera = new Entity("Camera").Add<Camera>();
        camera.Transform.Position = new(2, 3, -32);
        camera.Transform.LookAt(new(-2, 8, 0));

        // IsSeen is read only after these frames have been drawn from the camera's final place.
        for (var i = 0; i < 5; i++)
            loop.Frame(1 / 60f);
        // In turns, so that a busy moment of the machine hits both.
        var bare = meshes.Where(pair => pair.Renderer.IsSeen).Select(pair => pair.Bare).ToArray();
        var material = Material(camera);
        var (own, plain) = (new double[Frames], new double[Frames]);
        for (var i = 0; i < Frames; i++)
        {
            // A median of one run is just the time of that run; the middle is taken after the
            // loop, for each side by itself.
            own[i] = Report.Median(1, () => loop.Frame(1 / 60f));
            plain[i] = Report.Median(1, () => DrawBare(bare, material));
        }
        Array.Sort(own);
        Array.Sort(plain);
        Console.WriteLine($"The street takes {own[Frames / 2]:0.0} ms a frame on {Device.GraphicsName}, {plain[Frames / 2]:0.0} ms with plain calls.");
        // A ratio, not a time: 5.4 ms over 5.0 ms is 1.08 and good, 5.6 ms over 5.0 ms is 1.12 and
        // too slow.
        report.Add("the street, over the same meshes drawn with plain calls", own[Frames / 2] / plain[Frames / 2], 1.1, "times");
    }

    private static string FindTown(string name)
    {
        // Climbs from the program's folder towards the root, where GetDirectoryName gives null and
        // ends the search, so it works from any build folder below the content.
        for (var folder = AppContext.BaseDirectory; folder != null; folder = Path.GetDirectoryName(folder))
            if (Path.Combine(folder, "content/towns", name + ".town") is var file && File.Exists(file))
                return file;
        throw new FileNotFoundException($"There is no town {name}.");
    }

    private static List<(MeshRenderer Renderer, Raylib_cs.Mesh Bare)> Show(Town town)
    {
        var shown = new List<(MeshRenderer, Raylib_cs.Mesh)>();
        var scenery = new Entity("Town");
        TownScenery.Place(town, scenery.Transform);
        // What the plain side cannot draw alike is switched off for the engine as well: water,
        // things that may move, and meshes with more than 65,535 vertices, whose indices would not
        // fit into 16 bits.
        foreach (var renderer in scenery.GetAllInChildren<MeshRenderer>())
            if (renderer.Mesh is { IsWater: false } mesh && mesh.Vertices.Length <= ushort.MaxValue && renderer.Entity.IsStatic)
                shown.Add((renderer, Copy(mesh)));
            else
                renderer.Enabled = false;
        return shown;
    }

    /// <summary>The library's own form of a mesh.</summary>
    private static Raylib_cs.Mesh Copy(Mesh mesh)
    {
        // The counts given here set the size of the arrays, which must be allocated before the
        // loops below write into them.
        var copy = new Raylib_cs.Mesh(mesh.Vertices.Length, mesh.TriangleCount);
        copy.AllocVertices();
        copy.AllocNormals();
        copy.AllocColors();
        copy.AllocTexCoords();
        copy.AllocIndices();
        for (var i = 0; i < mesh.Vertices.Length; i++)
        {
            ref readonly var vertex = ref mesh.Vertices[i];
            copy.VerticesAs<Vector3>()[i] = vertex.Position;
            copy.NormalsAs<Vector3>()[i] = vertex.Normal;
            // The paint is copied as one number over the four colour bytes. Openness and lamp
            // light travel as the two texture coordinates, which the shader is made to read from
            // there.
            copy.ColorsAs<uint>()[i] = vertex.Paint;
            copy.TexCoordsAs<Vector2>()[i] = new(vertex.Openness, vertex.LampLight);
        }
        // The cast loses nothing: Show lets at most 65,535 vertices through, so the highest index
        // is 65,534.
        for (var i = 0; i < mesh.Triangles.Length; i++)
            copy.IndicesAs<ushort>()[i] = (ushort)mesh.Triangles[i];
        Raylib.UploadMesh(ref copy, false);
        return copy;
    }

    /// <summary>The engine's light, with the vertex data where the library puts it.</summary>
    private static Raylib_cs.Material Material(Camera camera)
    {
        // The library puts texture coordinates at 1, normals at 2 and colours at 3. So 1 becomes
        // 2, 2 becomes 3, and the vec2 at 3 becomes 1. The detour over 20 keeps the moved 1 from
        // being taken for the old 2, and "in vec2" tells the old 3 from the new one.
        var vertex = "#version 330\n" + Read("lit.vert").Replace("location = 1", "location = 20").Replace("location = 2)", "location = 3)")
            .Replace("location = 3) in vec2", "location = 1) in vec2").Replace("location = 20", "location = 2");
        var fragment = "#version 330\n" + Read("fog.glsl") + Read("tone.glsl") + Read("lit.frag");
        var shader = Raylib.LoadShaderFromMemory(vertex, fragment);
        var mood = Mood.Day;
        // View times projection is the order for row vectors; the transpose turns it into the
        // column form the library hands to the shader.
        Raylib.SetShaderValueMatrix(shader, Raylib.GetShaderLocation(shader, "viewProjection"), Matrix4x4.Transpose(camera.ViewMatrix * camera.ProjectionMatrix));
        Set("eye", camera.Transform.Position);
        Set("sunDirection", mood.SunDirection);
        Set("sun", mood.Sun);
        Set("skyLight", mood.SkyLight);
        Set("groundLight", mood.GroundLight);
        Set("horizon", ToVector(mood.Horizon));
        Set("haze", ToVector(mood.Haze));
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, "fog"), new Vector2(mood.FogDensity, 0), ShaderUniformDataType.Vec2);
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, "exposure"), mood.Exposure, ShaderUniformDataType.Float);
        var material = Raylib.LoadMaterialDefault();
        material.Shader = shader;
        return material;

        void Set(string name, Vector3 value) => Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, name), value, ShaderUniformDataType.Vec3);
        static Vector3 ToVector(Color color) => new(color.R, color.G, color.B);

        // The shader texts lie inside the engine's assembly; a wrong name gives no stream, and the
        // reader throws. The added line break keeps joined texts from running into each other.
        static string Read(string file)
        {
            using var stream = typeof(Mesh).Assembly.GetManifestResourceStream("shader." + file)!;
            return new StreamReader(stream).ReadToEnd() + "\n";
        }
    }

    private static void DrawBare(Raylib_cs.Mesh[] meshes, Raylib_cs.Material material)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.SkyBlue);
        // Outside its 3D mode the library draws without a depth test, and a far wall drawn later
        // would cover a near one.
        Rlgl.EnableDepthTest();
        // All are drawn with the identity matrix, so the positions in the vertices are taken as
        // places in the town.
        foreach (var mesh in meshes)
            Raylib.DrawMesh(mesh, material, Matrix4x4.Identity);
        Rlgl.DisableDepthTest();
        Raylib.EndDrawing();
    }
}
