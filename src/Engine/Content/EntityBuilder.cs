/*
 * Turns content nodes into entities in two passes. The constructor only flattens the trees into a
 * plan; Steps then makes the entities in that order, while AddComponent queues each component with
 * its fields, and fills the queue once the last entity stands. Steps is an iterator, so nothing is
 * built until the caller advances it, and fields stay unfilled unless it is run to the end. The
 * queue and the names are kept between the passes and never cleared, so a builder serves one run.
 */
using System.Collections;
using System.Globalization;

namespace Vorn.Engine;

/// <summary>Builds entity trees from content: first all entities with their components, then the fields, which may refer to any of them.</summary>
internal sealed class EntityBuilder
{
    private readonly Content _content;
    /// <summary>
    /// Parent is an index into this same list, always smaller than the entry's own, or -1 for a
    /// root.
    /// </summary>
    private readonly List<(ContentNode Node, int Parent)> _plan = [];
    /// <summary>
    /// Also tells which components a key has already claimed. Key is as written, label included.
    /// </summary>
    private readonly List<(Component Component, ContentNode Fields, string Key)> _toFill = [];
    private readonly EntityNames _names = new();
    private readonly ValueReader _reader;

    /// <summary>May be called off the main thread; only the steps may not.</summary>
    /// <param name="roots">With all uses of templates worked out.</param>
    public EntityBuilder(Content content, IEnumerable<ContentNode> roots, Action<ContentException> report)
    {
        _content = content;
        _reader = new(content, report) { Names = _names };
        foreach (var root in roots)
            Plan(root, -1);
    }

    /// <summary>
    /// Depth first: a root with children A and B, where A has a child C, gives root 0, A 1, C 2, B
    /// 3 with the parents -1, 0, 1, 0.
    /// </summary>
    private void Plan(ContentNode node, int parent)
    {
        var index = _plan.Count;
        _plan.Add((node, parent));
        foreach (var child in node["children"]?.Items ?? [])
            Plan(child, index);
    }

    /// <summary>The first root, once the steps have run.</summary>
    public Entity? Root { get; private set; }

    /// <summary>A little work with each step, which answers how much is done, 0 to 1.</summary>
    public IEnumerator Steps(Scene? scene)
    {
        var built = new Entity[_plan.Count];
        for (var i = 0; i < built.Length; i++)
        {
            var (node, parent) = _plan[i];
            // The plan lists a parent before its children, so built[parent] is never empty here.
            built[i] = Make(node, parent < 0 ? null : built[parent], scene);
            // Four entities answer 0, 0.125, 0.25 and 0.375, and the fields go on from 0.5. The
            // value 1 is never given; the end of the steps means done.
            yield return 0.5f * i / built.Length;
        }
        Root = built.Length > 0 ? built[0] : null;
        for (var i = 0; i < _toFill.Count; i++)
        {
            var (component, fields, key) = _toFill[i];
            // Names are sought from the entity that refers, so this has to change with each
            // component before its fields are read.
            _reader.From = component.Entity;
            _reader.Try(fields, () => _reader.Fill(component, fields), $"{component.Entity.Name}.{key}");
            yield return 0.5f + 0.5f * i / _toFill.Count;
        }
    }

    private Entity Make(ContentNode node, Entity? parent, Scene? scene)
    {
        var entity = new Entity(node["name"]?.Text ?? "", parent?.Transform, parent == null ? scene : null);
        // The entity was made all the same, without a name, so that the indices of the plan still
        // fit.
        if (node.Entries == null)
            _reader.Try(node, () => throw new ContentException(node, $"an entity is a map, not {node}."), parent?.Name);
        // The first letter alone decides: a capital means a component, anything else, even an
        // empty key, goes to SetOwn.
        foreach (var (key, value) in node.Entries ?? [])
            if (key.Length > 0 && char.IsUpper(key[0]))
                _reader.Try(value, () => AddComponent(entity, key, value), entity.Name);
            else
                _reader.Try(value, () => SetOwn(entity, key, value), $"{entity.Name}.{key}");
        _names.Add(entity);
        return entity;
    }

    private static void SetOwn(Entity entity, string key, ContentNode value)
    {
        switch (key)
        {
            // Make has read the name and Plan the children; they are let through so as not to end
            // in the default case.
            case "name" or "children":
                break;
            case "tag":
                entity.Tag = value.Text ?? "";
                break;
            case "layer":
                // A number is taken as it is, and only other text is looked up as a layer's name,
                // where a result below 0 means there is none.
                entity.Layer = int.TryParse(value.Text, CultureInfo.InvariantCulture, out var number) ? number
                    : Layers.Find(value.Text ?? "") is >= 0 and var layer ? layer : throw new ContentException(value, $"there is no layer {value}.");
                break;
            case "active":
                entity.SetActive(bool.Parse(value.Text ?? ""));
                break;
            case "static":
                entity.IsStatic = bool.Parse(value.Text ?? "");
                break;
            case "at":
                entity.Transform.LocalPosition = ValueReader.ReadPlace(value);
                break;
            case "turn":
                entity.Transform.LocalRotation = ValueReader.ReadTurn(value);
                break;
            case "scale":
                entity.Transform.LocalScale = ValueReader.ReadScale(value);
                break;
            default:
                throw new ContentException(value, "an entity has name, tag, layer, active, static, at, turn, scale, use, children, and components with a capital letter.");
        }
    }

    /// <summary>The key is a class name; a second component of a class on the same entity takes a label: <c>Trigger 2</c>.</summary>
    private void AddComponent(Entity entity, string key, ContentNode fields)
    {
        // For "Trigger 2" the class is Trigger. The label isn't read; it only keeps the keys
        // apart, as a map can't hold the same key twice.
        var space = key.IndexOf(' ');
        var name = space < 0 ? key : key[..space];
        var type = _content.Types.Find(name, typeof(Component)) ?? throw new ContentException(fields, $"there is no component {name}{_content.Types.Suggest(name, typeof(Component))}.");
        // A required companion stands there already.
        var component = entity.Components.FirstOrDefault(known => known.GetType() == type && !_toFill.Exists(filled => filled.Component == known));
        // None is free when the class is missing or each one of exactly this class belongs to an
        // earlier key, so "Trigger 2" gets a component of its own. The constructor need not be
        // public.
        if (component == null)
            entity.AddAsleep(component = (Component)Activator.CreateInstance(type, nonPublic: true)!);
        // Queued even when there are no fields, as this entry is what marks the component as
        // taken.
        _toFill.Add((component, fields, key));
    }

    /// <summary>By class name, counting from 1 where there are several: "Trigger", "Trigger 2".</summary>
    internal static Component? FindComponent(Entity entity, string name)
    {
        // The number counts places among the matches, not labels from content: "Trigger 2" is the
        // second match, and a label that is no number means the first. Place 0 or one past the end
        // finds nothing.
        var space = name.IndexOf(' ');
        var place = space > 0 && int.TryParse(name[(space + 1)..], out var number) ? number : 1;
        return entity.Components.Where(component => IsCalled(component.GetType(), space < 0 ? name : name[..space])).ElementAtOrDefault(place - 1);

        // Goes up the base classes, so a base class's name also finds, and counts, components
        // derived from it.
        static bool IsCalled(Type? type, string name) => type != null && (type.Name == name || IsCalled(type.BaseType, name));
    }
}
