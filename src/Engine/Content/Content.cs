using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>
/// Everything that a designer authors, read from the content folders: scenes, templates, assets, pictures, sounds.
/// Things are found by name, or by as much of their path as makes them clear. Each asset has one shared instance.
/// </summary>
public sealed partial class Content : ISceneSource, IDisposable
{
    private readonly string[] _roots;
    private readonly ContentFiles _files;
    private readonly Lazy<AssetShelf> _assets;
    private readonly ConcurrentDictionary<string, ContentNode> _expanded = new();
    private readonly ConcurrentDictionary<(string Path, Type Type), Lazy<object>> _fileAssets = new();
    private readonly Dictionary<string, EntityBuilder> _templates = [];
    private readonly List<Asset> _filled = [];
    private int _depth;
    private readonly ConcurrentQueue<ContentException> _misread = new();
    private Action<ContentException> _report = static problem => Log.Error("Content: " + problem.Message);

    /// <param name="roots">Content folders; later ones hide what earlier ones have under the same path.</param>
    /// <param name="assemblies">Where the classes are that content names, beside the engine's own.</param>
    public Content(IEnumerable<string> roots, params Assembly[] assemblies)
    {
        _roots = [.. roots];
        _files = new(_roots);
        Types = new(assemblies);
        _assets = new(() => new(_files.All.Where(file => file.Kind == ContentKind.Settings), Parse, problem =>
        {
            _misread.Enqueue(problem);
            _report(problem);
        }));
    }

    /// <summary>The content that scenes come from.</summary>
    public static Content Current => Scenes.Source as Content ?? throw new InvalidOperationException("No content is open.");

    internal ContentTypes Types { get; }

    /// <summary>Those that were asked for.</summary>
    internal IReadOnlyList<Entity> Templates => [.. _templates.Values.Select(static builder => builder.Root).OfType<Entity>()];

    /// <summary>Icons that were asked for, since texts and buttons do so in every frame.</summary>
    internal Dictionary<string, Sprite?> Icons { get; } = [];

    /// <summary>Opens content folders and lets scenes come from there.</summary>
    public static Content Open(IEnumerable<string> roots, params Assembly[] assemblies)
    {
        var content = new Content(roots, assemblies);
        Scenes.Source = content;
        // Reading all settings takes a moment; whoever asks for one first waits for the rest of it only.
        Task.Run(() => content._assets.Value).Forget();
        return content;
    }

    /// <summary>The shared instance of an asset, or the template that a component type stands on. Throws when there is none.</summary>
    public T Get<T>(string key) where T : class => (T)Find(typeof(T), key);

    public T? GetOrNull<T>(string key) where T : class => Has(typeof(T), key) ? Get<T>(key) : null;

    /// <summary>Every asset of a type that is written in YAML.</summary>
    public IEnumerable<T> GetAll<T>() where T : Asset =>
        _assets.Value.All.Where(entry => IsA(entry, typeof(T))).OrderBy(entry => entry.Key, StringComparer.Ordinal).Select(entry => (T)Build(entry));

    /// <summary>An entity tree to make copies of; it stands in no scene and never wakes.</summary>
    public Entity Template(string key) => (Entity)Find(typeof(Entity), key);

    public bool Has(string scene) => _files.Find(scene, ContentKind.Scene) != null;

    internal bool Has(Type type, string key) =>
        type == typeof(Scene) ? Has(key)
        : IsTemplate(type) ? Note(_files.Find(key, ContentKind.Template))
        : Note(_assets.Value.Find(key).FirstOrDefault(entry => IsA(entry, type))) || Note(FindFile(type, key)?.File);

    internal bool IsLoaded(Type type, string key) =>
        IsTemplate(type) ? _files.Find(key, ContentKind.Template) is { } template && _templates.ContainsKey(template.Path)
        : _assets.IsValueCreated && _assets.Value.Find(key).Any(entry => entry.Instance != null && type.IsInstanceOfType(entry.Instance))
            || FindFile(type, key) is var (file, kind) && _fileAssets.TryGetValue((file.Path, kind.Type), out var asset) && asset.IsValueCreated;

    internal object Find(Type type, string key)
    {
        if (!IsTemplate(type))
        {
            if (_assets.Value.Find(key).FirstOrDefault(entry => IsA(entry, type)) is { } entry && Note(entry))
                return Build(entry);
            if (FindFile(type, key) is var (file, kind) && Note(file))
                return ReadFile(file, kind);
        }
        if (!type.IsAssignableTo(typeof(Asset)) && _files.Find(key, ContentKind.Template) is { } template && Note(template))
            return ValueReader.Part(BuildTemplate(template), type) ?? throw new FormatException($"template {key} has no {type.Name} at its root.");
        throw new FormatException(Missing(type, key));
    }

    /// <summary>For checks of names in texts: a sentence for the designer when nothing is called so.</summary>
    public string? FindFault<T>(string key) where T : class => Has(typeof(T), key) ? null : Missing(typeof(T), key);

    /// <summary>The same for the name of something that stands in a scene.</summary>
    public string? FindFault<T>(string scene, string name) where T : Component
    {
        var names = _files.Find(scene, ContentKind.Scene) is { } file ? NamesIn(ReadScene(file)).ToList() : [];
        return names.Contains(name) ? null : $"there is no {typeof(T).Name} called {name} in {scene}{Spelling.Suggest(name, names)}.";

        static IEnumerable<string> NamesIn(IEnumerable<ContentNode> entities) => entities.SelectMany(static entity =>
            NamesIn(entity["children"]?.Items ?? []).Concat(entity[typeof(T).Name] != null && entity["name"]?.Text is { } own ? [own] : []));
    }

    internal string Missing(Type type, string key) => $"there is no {type.Name} called {key}{Suggest(type, key)}.";

    /// <summary>A hint for messages: what is there under a name that is nearly this one.</summary>
    private string Suggest(Type type, string key)
    {
        var files = _files.All.Where(file => file.Kind switch
        {
            ContentKind.Scene => type == typeof(Scene),
            ContentKind.Template => IsTemplate(type),
            ContentKind.Other => Types.FileKinds.Exists(kind => kind.Type.IsAssignableTo(type) && kind.Endings.Contains(Path.GetExtension(file.Path))),
            _ => false,
        });
        var assets = _assets.Value.All.Where(entry => IsA(entry, type));
        return Spelling.Suggest(key, files.Select(static file => file.Key).Concat(assets.Select(static entry => entry.Key)));
    }

    /// <summary>Reads whatever can be read off the main thread.</summary>
    internal void Prepare(Type type, string key)
    {
        if (IsTemplate(type))
            Prepare(new ContentNode("", 0) { Text = key }, []);
        else if (!_assets.Value.Find(key).Any() && FindFile(type, key) is var (file, kind))
            ReadFile(file, kind);
    }

    /// <summary>Reads what a scene consists of while something else still keeps the player waiting.</summary>
    public void ReadAhead(string scene) => Task.Run(() =>
    {
        if (_files.Find(scene, ContentKind.Scene) is { } file)
            Prepare(new ContentNode("", 0) { Items = ReadScene(file) }, []);
    }).Forget();

    public Task<Func<Scene, IEnumerator>> Read(string name) => Task.Run<Func<Scene, IEnumerator>>(() =>
    {
        var roots = ReadScene(_files.Find(name, ContentKind.Scene) ?? throw new FileNotFoundException($"There is no scene {name}."));
        _ = _assets.Value;
        var prepared = new HashSet<string>();
        foreach (var root in roots)
            Prepare(root, prepared);
        var builder = new EntityBuilder(this, roots, _report);
        return builder.Steps;
    });

    /// <summary>Loads everything there is without waking it, and answers all that is wrong, once for all that use it.</summary>
    public IReadOnlyList<string> Check()
    {
        var problems = new ConcurrentQueue<ContentException>();
        var before = _report;
        _report = problems.Enqueue;
        var asleep = new Entity("Check");
        asleep.SetActive(false);
        try
        {
            var assets = _assets.Value;
            foreach (var problem in _misread)
                problems.Enqueue(problem);
            foreach (var entry in assets.All)
                Try(entry.Type.File, () => Build(entry));
            foreach (var file in _files.All.OrderBy(file => file.Key, StringComparer.Ordinal))
                Try(file.Shown, () => CheckFile(file, asleep));
            // What they speak of is all there by now.
            foreach (var entry in assets.All)
                if (entry.Instance is ICheckedRecord careful)
                    Try(entry.Type.File, () =>
                    {
                        if (careful.FindFault() is { } fault)
                            throw new ContentException(entry.Fields, $"{entry.Name}: {fault}");
                    });
            foreach (var problem in BoneNames.FindFaults(assets.All, Templates))
                problems.Enqueue(problem);
        }
        finally
        {
            _report = before;
            Life.Destroy(asleep);
        }
        return [.. problems.DistinctBy(problem => (problem.File, problem.Line, problem.Problem))
            .OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Line).Select(problem => problem.Message)];

        void Try(string file, Action load)
        {
            try
            {
                load();
            }
            catch (Exception exception)
            {
                problems.Enqueue(exception as ContentException ?? new(file, 1, exception.Message));
            }
        }
    }

    private void CheckFile(ContentFile file, Entity asleep)
    {
        switch (file.Kind)
        {
            case ContentKind.Scene:
                var scene = new Scene(file.Name, isAwake: false);
                for (var steps = new EntityBuilder(this, ReadScene(file), _report).Steps(scene); steps.MoveNext();)
                {
                }
                scene.Remove();
                break;
            case ContentKind.Template:
                Life.Instantiate(BuildTemplate(file), asleep.Transform);
                break;
            case ContentKind.Other:
                foreach (var kind in Types.FileKinds.Where(kind => kind.Endings.Contains(Path.GetExtension(file.Path))))
                    ReadFile(file, kind);
                break;
        }
    }

    /// <summary>Told of each asset whose fields are filled; its own hook runs when everything that it refers to is filled too.</summary>
    internal void Loaded(Asset asset) => _filled.Add(asset);

    private Asset Build(AssetEntry entry)
    {
        if (entry.Instance is { } known)
            return known;
        var type = Types.Find(entry.Type.Text!, typeof(Asset)) ?? throw new ContentException(entry.Type, $"there is no asset type {entry.Type}{Types.Suggest(entry.Type.Text!, typeof(Asset))}.");
        var asset = (Asset)Activator.CreateInstance(type, nonPublic: true)!;
        asset.Name = entry.Name;
        // Known before it is filled, since assets may refer to each other.
        entry.Instance = asset;
        Fill(asset, entry);
        return asset;
    }

    private void Fill(Asset asset, AssetEntry entry) => Nested(() =>
    {
        var reader = new ValueReader(this, _report);
        reader.Try(entry.Fields, () => reader.Fill(asset, NamedValues.PutIn(Expand(entry, [])), "type", "name"), entry.Name);
        Loaded(asset);
    });

    /// <summary>What an asset says, over what those say that it starts from.</summary>
    private ContentNode Expand(AssetEntry entry, AssetEntry[] users) => TemplateUse.Expand(entry.Fields, use => Basis(use, [.. users, entry]));

    private ContentNode? Basis(ContentNode use, AssetEntry[] users)
    {
        var type = users[0].Type.Text;
        var basis = _assets.Value.Find(use.Text ?? "").FirstOrDefault(entry => entry.Type.Text == type);
        if (basis != null && !users.Contains(basis) && Note(basis))
            return Expand(basis, users);
        var others = _assets.Value.All.Where(entry => entry.Type.Text == type).Select(static entry => entry.Key);
        _report(new(use.File, use.Line, basis == null ? $"there is no {type} called {use}{Spelling.Suggest(use.Text ?? "", others)}." : $"{use} uses itself.", "use"));
        return null;
    }

    private Entity BuildTemplate(ContentFile file)
    {
        if (_templates.TryGetValue(file.Path, out var known))
            return known.Root ?? throw new FormatException($"template {file.Key} stands in a circle.");
        var builder = _templates[file.Path] = new EntityBuilder(this, [Expand(file, [])], _report);
        Nested(() =>
        {
            for (var steps = builder.Steps(null); steps.MoveNext();)
            {
            }
        });
        return builder.Root!;
    }

    private void Nested(Action build)
    {
        _depth++;
        try
        {
            build();
        }
        finally
        {
            _depth--;
        }
        if (_depth > 0)
            return;
        var filled = _filled.ToArray();
        _filled.Clear();
        foreach (var asset in filled)
            Guard.Call(asset, static loaded => loaded.OnLoaded());
    }

    private List<ContentNode> ReadScene(ContentFile file)
    {
        var root = Parse(file);
        var entities = root.Items ?? (root.Entries is [("children", { Items: { } children })] ? children : root.IsNothing ? [] : [root]);
        return [.. entities.Select(entity => TemplateUse.Expand(entity, use => Use(use, [])))];
    }

    /// <summary>The root of a template as written, with the templates that it uses itself worked in.</summary>
    private ContentNode Expand(ContentFile file, string[] users)
    {
        if (_expanded.TryGetValue(file.Path, out var known))
            return known;
        var root = Parse(file);
        if (root.Entries == null)
            throw new ContentException(root, "a template is one entity: a map.");
        if (root["name"] == null)
            root = root.With([("name", root.WithText(file.Name)), .. root.Entries]);
        return _expanded[file.Path] = TemplateUse.Expand(root, use => Use(use, [.. users, file.Path]));
    }

    private ContentNode? Use(ContentNode use, string[] users)
    {
        var file = _files.Find(use.Text ?? "", ContentKind.Template);
        if (file != null && !users.Contains(file.Path) && Note(file))
            return Expand(file, users);
        _report(new(use.File, use.Line, file == null ? $"there is no template {use}{Suggest(typeof(Entity), use.Text ?? "")}." : $"template {use} uses itself.", "use"));
        return null;
    }

    /// <summary>Reads the templates, pictures and sounds that something may refer to, so that the main thread need not.</summary>
    private void Prepare(ContentNode node, HashSet<string> prepared)
    {
        foreach (var item in node.Items ?? [])
            Prepare(item, prepared);
        foreach (var (_, value) in node.Entries ?? [])
            Prepare(value, prepared);
        if (node.Text is not { Length: > 0 and < 100 } text || !prepared.Add(text))
            return;
        if (_files.Find(text, ContentKind.Template) is { } template)
            Prepare(Expand(template, []), prepared);
        foreach (var kind in Types.FileKinds)
            if (_files.Find(text, ContentKind.Other, kind.Endings) is { } file)
                ReadFile(file, kind);
    }

    private object ReadFile(ContentFile file, FileKind kind) =>
        _fileAssets.GetOrAdd((file.Path, kind.Type), key => new(() => kind.Read(key.Path))).Value;

    private (ContentFile File, FileKind Kind)? FindFile(Type type, string key)
    {
        foreach (var kind in Types.FileKinds)
            if (kind.Type.IsAssignableTo(type) && _files.Find(key, ContentKind.Other, kind.Endings) is { } file)
                return (file, kind);
        return null;
    }

    private bool IsA(AssetEntry entry, Type type) => entry.Instance != null ? type.IsInstanceOfType(entry.Instance) : Types.Find(entry.Type.Text!, type) != null;

    private static bool IsTemplate(Type type) => type == typeof(Entity) || type.IsAssignableTo(typeof(Component));

    private static ContentNode Parse(ContentFile file) => ContentNode.Parse(File.ReadAllText(file.Path), file.Shown);
}
