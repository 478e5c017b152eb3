/*
 * Gives physics tests a small world and a way to record what happens in it. A Playground owns a
 * TestLoop, puts blocks, crates and meshes into it and moves time on through Steps; a Diary added
 * to an entity writes contact and trigger callbacks down as text, which a test takes out with
 * Read. Dispose closes the loop and then examines its log, so a test should hold the Playground in
 * a using declaration.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

/// <summary>A floor at height 0, and short ways to put things on it.</summary>
public sealed class Playground : IDisposable
{
    private readonly TestLoop _test = new();

    public Playground(bool floor = true)
    {
        // One metre thick and centred at -0.5, which puts the upper face at height 0. Without a
        // floor the property stays null.
        if (floor)
            Floor = Block(new(0, -0.5f, 0), new(100, 1, 100));
    }

    public BoxCollider? Floor { get; }
    public List<LogLine> Lines => _test.Lines;
    public GameLoop Loop => _test.Loop;

    public BoxCollider Block(Vector3 center, Vector3 size, bool trigger = false)
    {
        var entity = new Entity("Block");
        entity.Transform.Position = center;
        var box = entity.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (size, trigger);
        return box;
    }

    /// <summary>A box of one metre with its pivot in the middle.</summary>
    public Body Crate(Vector3 position, float size = 1, Action<Body>? setUp = null)
    {
        var entity = new Entity("Crate");
        // The entity stays inactive until setUp has run, so the body enters the world with its
        // final mass, gravity and kinematic state rather than with defaults.
        entity.SetActive(false);
        entity.Transform.Position = position;
        var body = entity.Add<Body>();
        entity.Add<BoxCollider>().Size = new(size);
        setUp?.Invoke(body);
        entity.SetActive(true);
        return body;
    }

    /// <summary>A mesh around the origin with squares of one size.</summary>
    public MeshCollider Ground(int squares, float size, Func<float, float, float> height)
    {
        var builder = new MeshBuilder();
        for (var row = 0; row <= squares; row++)
            for (var column = 0; column <= squares; column++)
            {
                // The division is a whole-number one: 20 squares of size 1 reach from -10 to 10,
                // but 3 squares reach from -1 to 2 and are off centre.
                var (x, z) = ((column - squares / 2) * size, (row - squares / 2) * size);
                builder.Corner(new(x, height(x, z), z), Vector3.UnitY);
            }
        for (var row = 0; row < squares; row++)
            for (var column = 0; column < squares; column++)
            {
                // A row holds one corner more than it has squares. With 2 squares, the first one
                // uses corners 0, 1, 3 and 4 and becomes the triangles (0, 3, 1) and (1, 3, 4).
                // This order turns both faces upwards, and rays find the mesh from that side.
                var corner = row * (squares + 1) + column;
                builder.Triangle(corner, corner + squares + 1, corner + 1);
                builder.Triangle(corner + 1, corner + squares + 1, corner + squares + 2);
            }
        var mesh = new Entity("Ground").Add<MeshCollider>();
        mesh.Mesh = builder.Build("Ground");
        return mesh;
    }

    public void Steps(int count = 1, Action? each = null)
    {
        for (var i = 0; i < count; i++)
        {
            // Runs before the step, so a movement given here already counts in it.
            each?.Invoke();
            _test.Loop.Step();
        }
    }

    /// <summary>Also notices what failed in a callback, which would only be logged.</summary>
    public void Dispose()
    {
        Loop.Dispose();
        _test.Dispose();
        // Comes after both disposals, so that exceptions logged while closing are found too. The
        // message "broken handler" is let through for the test that throws it on purpose.
        Assert.DoesNotContain(Lines, line => line.Kind == LogKind.Exception && !line.Message.Contains("broken handler"));
    }
}

/// <summary>Writes down what its entity is told.</summary>
public sealed class Diary : Component, IContactHandler, ITriggerHandler
{
    public List<string> Pages { get; } = [];
    public Action<Contact>? OnContact { get; set; }

    public void OnContactEnter(Contact contact) => Write("touch", contact);
    public void OnContactStay(Contact contact) => Write("rest", contact);
    public void OnContactExit(Contact contact) => Write("part", contact);
    public void OnTriggerEnter(Collider other) => Pages.Add($"enter {other.Entity.Name}");
    public void OnTriggerStay(Collider other) => Pages.Add($"in {other.Entity.Name}");
    public void OnTriggerExit(Collider other) => Pages.Add($"exit {other.Entity.Name}");

    /// <summary>What was written since the last look, repeated lines once.</summary>
    public string Read()
    {
        // Only neighbours that are equal merge: "in A, in A, exit A, in A" becomes "in A, exit A,
        // in A". A test therefore need not know how many steps a contact lasted.
        var text = string.Join(", ", Pages.Where((page, i) => i == 0 || Pages[i - 1] != page));
        Pages.Clear();
        return text;
    }

    private void Write(string what, Contact contact)
    {
        // The page is written before the callback runs, so it is kept even if the callback throws.
        Pages.Add($"{what} {contact.Other.Entity.Name}");
        OnContact?.Invoke(contact);
    }
}
