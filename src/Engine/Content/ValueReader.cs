/*
 * Turns nodes of a content file into typed values by reflection. Fill takes a map, finds the field
 * for each key and sets what Read makes of the node. Read chooses a reader by the field's type,
 * and those for groups, records and calls come back to Read or Fill, so nesting in the file
 * becomes recursion here. A reader that fails throws; the nearest Try reports it and lets the
 * neighbouring fields or items go on. The recursion shares _path, so an instance serves one
 * reading at a time. Without Names and From, references are looked up in the content alone.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Vorn.Engine;

/// <summary>Turns pieces of a content file into the values of typed fields. What is wrong is reported, and the field keeps its default.</summary>
internal sealed class ValueReader(Content content, Action<ContentException> report)
{
    /// <summary>
    /// The type to parse is known only at run time, so Read closes this generic method over it and
    /// invokes it. NonPublic is needed because ParseText is private.
    /// </summary>
    private static readonly MethodInfo ParseOpen = typeof(ValueReader).GetMethod(nameof(ParseText), BindingFlags.Static | BindingFlags.NonPublic)!;
    /// <summary>
    /// Steps from the outermost owner down to the value being read, joined with dots for messages.
    /// Whoever adds a step must remove it after its Try, or later errors would name the wrong
    /// field.
    /// </summary>
    private readonly List<string> _path = [];

    /// <summary>Where references by name are looked up; none while an asset is read.</summary>
    public EntityNames? Names { get; init; }

    /// <summary>The entity whose components are being filled.</summary>
    public Entity? From { get; set; }

    /// <summary>Fills the authored members of a component, asset or record.</summary>
    public void Fill(object target, ContentNode map, params ReadOnlySpan<string> ignored)
    {
        // Stands before the early return, so a target with an empty map is announced too.
        content.Usage?.Begin(target);
        if (map.IsNothing)
            return;
        // Thrown to the caller, since without a map there are no fields to go on with; errors in
        // single fields are reported by the Try below.
        if (map.Entries == null)
            throw new ContentException(map, $"{target.GetType().Name} takes a map of fields, not {map}.");
        var fields = FieldTable.Of(target.GetType());
        foreach (var (key, value) in map.Entries)
        {
            // Skipped before the lookup, so keys the caller has dealt with itself are not reported
            // as unknown fields.
            if (ignored.Contains(key))
                continue;
            _path.Add(key);
            Try(value, () =>
            {
                var field = fields.Find(key) ?? throw new ContentException(value, $"{target.GetType().Name} has no such field{fields.Suggest(key)}.");
                content.Usage?.Give(field);
                // Read runs before Set, so an error in reading leaves the field untouched with its
                // default.
                field.Set(target, Read(value, field.Type));
                content.Usage?.IsNoting = true;
            });
            _path.RemoveAt(_path.Count - 1);
        }
    }

    /// <summary>Runs a piece of reading; an error in it is reported with its place and field, and ends only that piece.</summary>
    public void Try(ContentNode node, Action read, string? owner = null)
    {
        if (owner != null)
            _path.Add(owner);
        try
        {
            read();
        }
        catch (Exception exception)
        {
            // An exception thrown inside a method or constructor called by reflection arrives
            // wrapped; the inner one has the message that helps the designer.
            exception = exception is TargetInvocationException { InnerException: { } inner } ? inner : exception;
            // An error that already names its field passes unchanged. A ContentException without
            // one keeps its own line and gets the path. Anything else, such as a FormatException
            // from float.Parse, gets the place of the node given to Try.
            report(exception is ContentException { Field: not null } known ? known
                : exception is ContentException at ? new(at.File, at.Line, at.Problem, string.Join('.', _path))
                : new(node.File, node.Line, exception.Message, string.Join('.', _path)));
        }
        if (owner != null)
            _path.RemoveAt(_path.Count - 1);
    }

    /// <summary>
    /// The first case that fits wins, so the order counts. A curve written as a map with "linear"
    /// must reach Special before the test for entries, which would read it as a record.
    /// </summary>
    public object? Read(ContentNode node, Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } plain)
            return node.IsNothing ? null : Read(node, plain);
        // An empty node means null for a reference, but groups go on and become empty collections,
        // so code that loops over them needs no null check.
        if (node.IsNothing && !type.IsValueType && !IsGroup(type))
            return null;
        if (type == typeof(float))
            return float.Parse(Text(node), CultureInfo.InvariantCulture);
        if (type == typeof(string))
        {
            content.Usage?.Hear(Text(node));
            // "Press <icon=jump> now" is split into "Press " and "jump> now"; the first part is
            // skipped and the second cut at ">", which gives "icons/jump". Each missing icon is
            // reported by a Try of its own, and the text is still returned.
            foreach (var icon in Text(node).Split("<icon=").Skip(1).Select(static rest => "icons/" + rest.Split('>')[0]))
                if (!content.Has(typeof(Sprite), icon))
                    Try(node, () => throw new ContentException(node, content.Missing(typeof(Sprite), icon)));
            return Text(node);
        }
        if (type == typeof(bool))
            return Text(node) switch { "true" or "yes" or "on" => true, "false" or "no" or "off" => false, _ => throw new ContentException(node, $"\"{node}\" is neither true nor false.") };
        if (type.IsEnum)
            return ReadEnum(node, type);
        // A number too large for the type or a fraction for an int throws here, which Try turns
        // into a report.
        if (type.IsPrimitive || type == typeof(decimal))
            return Convert.ChangeType(Text(node), type, CultureInfo.InvariantCulture);
        // Null means that Special has no reading for this node, and the later cases get their
        // turn. A LayerMask written as a single name goes on this way.
        if (Special(node, type) is { } special)
            return special;
        if (type.IsAssignableTo(typeof(HookBase)))
            return ReadHook(node, type);
        // Must come before the references: IReadOnlyList and its like are interfaces, and would be
        // looked up by name there.
        if (type.IsArray || IsGroup(type))
            return ReadGroup(node, type);
        if (type.IsAssignableTo(typeof(EngineObject)) || type.IsInterface)
            return ReadReference(node, type);
        if (node.Entries != null)
            return ReadRecord(node, type);
        if (node.Text != null && type.GetInterfaces().Any(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IParsable<>)))
            return ParseOpen.MakeGenericMethod(type).Invoke(null, [node.Text]);
        throw new ContentException(node, $"\"{node}\" can't be read as {type.Name}.");
    }

    private object? Special(ContentNode node, Type type)
    {
        if (type == typeof(Vector3))
            return ReadPlace(node);
        if (type == typeof(Vector2))
            return Numbers(node, 2, 2) is var v2 ? new Vector2(v2[0], v2[1]) : null;
        if (type == typeof(Vector4))
            return Numbers(node, 4, 4) is var v4 ? new Vector4(v4[0], v4[1], v4[2], v4[3]) : null;
        // Four numbers are the parts of the quaternion as they stand; three go on to ReadTurn as
        // angles.
        if (type == typeof(Quaternion))
            return Numbers(node, 3, 4) is { Length: 4 } q ? new Quaternion(q[0], q[1], q[2], q[3]) : ReadTurn(node);
        // A list holds red, green, blue and perhaps opacity, which is 1 when left out. Anything
        // else must be text that Color.Parse knows.
        if (type == typeof(Color))
            return node.Items != null && Numbers(node, 3, 4) is var c ? new Color(c[0], c[1], c[2], c.Length > 3 ? c[3] : 1) : Color.Parse(Text(node));
        if (type == typeof(Curve))
            return ReadCurve(node);
        if (type == typeof(ColorGradient))
            return ReadGradient(node);
        if (type == typeof(Font))
            return node.Items != null ? Font.Join([.. node.Items.Select(item => (Font)Read(item, type)!)]) : Font.TryFind(Text(node));
        if (type == typeof(LayerMask) && node.Items != null)
            return LayerMask.Of([.. node.Items.Select(Text)]);
        // The name is checked while reading, so a reference to a missing asset is reported with
        // its line. An empty node gives a reference without a name.
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(AssetRef<>))
            return node.IsNothing ? Activator.CreateInstance(type) : content.Has(type.GetGenericArguments()[0], Text(node))
                ? Activator.CreateInstance(type, node.Text)
                : throw new ContentException(node, content.Missing(type.GetGenericArguments()[0], Text(node)));
        return null;
    }

    /// <summary>
    /// The var pattern matches whatever Numbers returns and serves to name the array; a wrong count
    /// has already thrown there.
    /// </summary>
    public static Vector3 ReadPlace(ContentNode node) => Numbers(node, 3, 3) is var v ? new(v[0], v[1], v[2]) : default;

    /// <summary>One number is a yaw; three are pitch, yaw and roll.</summary>
    public static Quaternion ReadTurn(ContentNode node) =>
        node.Items == null ? Angles.ToRotation(0, Numbers(node, 1, 1)[0], 0) : Numbers(node, 3, 3) is var v ? Angles.ToRotation(v[0], v[1], v[2]) : default;

    /// <summary>One number counts for all three axes.</summary>
    public static Vector3 ReadScale(ContentNode node) => node.Items == null ? new(Numbers(node, 1, 1)[0]) : ReadPlace(node);

    /// <summary>
    /// A single value counts as a list of one, so callers state by the limits whether they accept
    /// it. [1, 2] where three belong throws "3 numbers belong here, not 2."
    /// </summary>
    private static float[] Numbers(ContentNode node, int atLeast, int atMost)
    {
        var numbers = node.Items == null ? [float.Parse(Text(node), CultureInfo.InvariantCulture)]
            : node.Items.Select(item => float.Parse(Text(item), CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length >= atLeast && numbers.Length <= atMost ? numbers
            : throw new ContentException(node, $"{(atLeast == atMost ? atMost : $"{atLeast} to {atMost}")} numbers belong here, not {numbers.Length}.");
    }

    private static string Text(ContentNode node) => node.Text ?? throw new ContentException(node, $"a single value belongs here, not {node}.");

    private static object ReadEnum(ContentNode node, Type type)
    {
        // Enum.TryParse combines names separated by commas, so "A|B" and the list [A, B] both
        // become "A,B" and give the combined flags.
        var text = node.Items == null ? Text(node).Replace('|', ',') : string.Join(',', node.Items.Select(Text));
        return Enum.TryParse(type, text, ignoreCase: false, out var value) ? value
            : throw new ContentException(node, $"{type.Name} has no value {text}; it has {string.Join(", ", Enum.GetNames(type))}.");
    }

    /// <summary>A list of points, each [time, value] or [time, value, slope in, slope out]; a single number is a level line.</summary>
    private static Curve ReadCurve(ContentNode node)
    {
        // Matches a map with this one key. Slopes written in its points are dropped, since
        // straight lines have none to choose.
        if (node.Entries is [("linear", var straight)])
            return Curve.Linear([.. Points(straight).Select(point => (point[0], point[1]))]);
        if (node.Items == null)
            return Curve.Constant(Numbers(node, 1, 1)[0]);
        var points = Points(node).ToArray();
        // One point with a slope makes the whole curve use written slopes. [0, 0, 1] then gets 1
        // on both sides, as the slope out follows the slope in, and [1, 5] beside it gets 0 on
        // both.
        return Array.Exists(points, point => point.Length > 2)
            ? new([.. points.Select(point => new CurveKey(point[0], point[1], point.ElementAtOrDefault(2), point.Length > 3 ? point[3] : point.ElementAtOrDefault(2)))])
            : Curve.Smooth([.. points.Select(point => (point[0], point[1]))]);

        static IEnumerable<float[]> Points(ContentNode list) => (list.Items ?? []).Select(item => Numbers(item, 2, 4));
    }

    /// <summary>Colours at even distances, or pairs [time, colour].</summary>
    private static ColorGradient ReadGradient(ContentNode node)
    {
        var items = node.Items ?? [node];
        // Three plain colours lie at 0, 0.5 and 1. A single one is put at 0, where the division
        // would be 0 by 0. A pair still counts in the index of the colours after it.
        return new([.. items.Select((item, i) => item.Items is [var time, var color]
            ? (Numbers(time, 1, 1)[0], Color.Parse(Text(color)))
            : (items.Count == 1 ? 0 : i / (items.Count - 1f), Color.Parse(Text(item))))]);
    }

    /// <summary>
    /// Read asks this twice: to keep empty groups from becoming null, and to send them to
    /// ReadGroup. A type added here must be one that ReadGroup can build.
    /// </summary>
    private static bool IsGroup(Type type) => type != typeof(string) && (type.IsArray || type.IsAssignableTo(typeof(IList)) || type.IsAssignableTo(typeof(IDictionary))
        || (type.IsGenericType && (type.GetGenericTypeDefinition() is var open)
            && (open == typeof(IReadOnlyList<>) || open == typeof(IEnumerable<>) || open == typeof(IList<>) || open == typeof(HashSet<>))));

    private object ReadGroup(ContentNode node, Type type)
    {
        // Comes first because the items of a dictionary are key-value pairs, which the list code
        // below can't read from a map.
        if (type.IsAssignableTo(typeof(IDictionary)))
            return ReadDictionary(node, type);
        var itemType = type.IsArray ? type.GetElementType()! : ArgumentOf(type, typeof(IEnumerable<>))[0];
        // Items are gathered in a List first, as one that fails is left out and the final count is
        // known only afterwards.
        var items = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(itemType))!;
        // One thing alone is a list of one.
        foreach (var item in node.Items ?? (node.IsNothing ? [] : [node]))
        {
            _path.Add($"[{items.Count}]");
            Try(item, () => items.Add(Read(item, itemType)));
            _path.RemoveAt(_path.Count - 1);
        }
        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Count);
            items.CopyTo(array, 0);
            return array;
        }
        // A List<T> can stand for itself and for the list interfaces, so it is handed over without
        // copying.
        if (type.IsInstanceOfType(items))
            return items;
        // A HashSet<T> is no IList; it is built from the gathered items by its constructor, and
        // equal ones fall together. Other list classes are filled one by one below.
        if (Activator.CreateInstance(type) is not IList own)
            return Activator.CreateInstance(type, items)!;
        foreach (var item in items)
            own.Add(item);
        return own;
    }

    private object ReadDictionary(ContentNode node, Type type)
    {
        var dictionary = (IDictionary)Activator.CreateInstance(type)!;
        var types = ArgumentOf(type, typeof(IDictionary<,>));
        if (node.Entries == null && !node.IsNothing)
            throw new ContentException(node, $"a map belongs here, not {node}.");
        foreach (var (key, value) in node.Entries ?? [])
        {
            _path.Add($"[{key}]");
            // The key becomes a node at the value's place, so Read can turn it into the key type:
            // "3: 0.5" in a Dictionary<int, float> gives the int 3. A repeated key overwrites the
            // earlier value.
            Try(value, () => dictionary[Read(value.WithText(key), types[0])!] = Read(value, types[1]));
            _path.RemoveAt(_path.Count - 1);
        }
        return dictionary;
    }

    /// <summary>
    /// GetInterfaces leaves out the type itself, so it is put in front for fields declared as the
    /// open interface.
    /// </summary>
    private static Type[] ArgumentOf(Type type, Type open) =>
        type.GetInterfaces().Prepend(type).First(face => face.IsGenericType && face.GetGenericTypeDefinition() == open).GetGenericArguments();

    /// <summary>A map of fields; <c>type:</c> picks a class where several can stand.</summary>
    private object ReadRecord(ContentNode node, Type type)
    {
        // An unknown name gives null and the declared type is used if it can be built. "type" is
        // then not ignored by Fill, and is reported unless the record has such a field.
        var named = node["type"] is { Text: { } name } ? content.Types.Find(name, type) : null;
        var actual = named ?? type;
        if (actual.IsAbstract)
            throw new ContentException(node, node["type"] is { } wrong ? $"there is no {type.Name} of type {wrong}{content.Types.Suggest(wrong.Text ?? "", type)}." : $"say which {type.Name} it is: \"type: ...\".");
        var record = Activator.CreateInstance(actual, nonPublic: true)!;
        // Without a name of its own, an asset takes the nearest step of the path that is no index:
        // under "Sounds" and "[1]" it is called "Sounds".
        if (record is Asset asset)
            asset.Name = node["name"]?.Text ?? _path.LastOrDefault(step => step[0] != '[') ?? "";
        Fill(record, node, named == null ? "" : "type", record is Asset ? "name" : "");
        if (record is Asset filled)
            content.Loaded(filled);
        // Checked after Fill, when the fields can be judged together. A fault is reported, but the
        // record is still returned.
        if (record is ICheckedRecord careful)
            Try(node, () =>
            {
                if (careful.FindFault() is { } fault)
                    throw new ContentException(node, fault);
            });
        return record;
    }

    private object ReadReference(ContentNode node, Type type)
    {
        if (node.Entries != null)
            return ReadRecord(node, type);
        var text = Text(node);
        // The tree being built comes first, so an entity hides an asset of the same name.
        return FindObject(text, type) ?? content.Find(type, text);
    }

    /// <summary>An entity or component of the tree being built: "Door", "Wing/Door", "Door.HingeDoor".</summary>
    private object? FindObject(string text, Type type)
    {
        if (Names == null || From == null || type.IsAssignableTo(typeof(Asset)) || text.StartsWith("templates/", StringComparison.Ordinal))
            return null;
        // The whole text is tried before it is split, so an entity with a dot in its name is
        // found. If it lacks the type, that is an error and the content is not searched.
        if (Names.Find(text, From) is { } entity)
            return Part(entity, type) ?? throw new FormatException($"{text} has no {type.Name}.");
        // "Wing/Door.HingeDoor" splits at its last dot into the entity "Wing/Door" and the
        // component "HingeDoor". An unknown owner gives null, which leaves the text to the
        // content.
        var dot = text.LastIndexOf('.');
        return dot > 0 && Names.Find(text[..dot], From) is { } owner
            ? EntityBuilder.FindComponent(owner, text[(dot + 1)..]) is { } part && type.IsInstanceOfType(part) ? part : throw new FormatException($"{text[..dot]} has no {text[(dot + 1)..]} that is a {type.Name}.")
            : null;
    }

    internal static object? Part(Entity entity, Type type) =>
        type.IsInstanceOfType(entity) ? entity : entity.Components.FirstOrDefault(type.IsInstanceOfType);

    private object ReadHook(ContentNode node, Type type)
    {
        var hook = (HookBase)Activator.CreateInstance(type)!;
        var eventType = type.IsGenericType ? type.GetGenericArguments()[0] : null;
        // Each call has its own Try, so a wrong one is left out and the others stay on the hook.
        foreach (var item in node.Items ?? (node.IsNothing ? [] : [node]))
            Try(item, () => hook.Calls.Add(ReadCall(item, eventType)));
        return hook;
    }

    /// <summary><c>Graphics.SetActive(false)</c>, <c>Door.HingeDoor.Open()</c>, <c>Lamp.Light.Enabled(true)</c>.</summary>
    private AuthoredCall ReadCall(ContentNode node, Type? eventType)
    {
        var text = Text(node).Trim();
        var open = text.IndexOf('(');
        // Searches backwards from the bracket, so a dot in the argument doesn't count:
        // "Door.HingeDoor.Open(1.5)" gives "Door.HingeDoor", "Open" and "1.5". Without a bracket
        // or dot the result is -1, and the test below stops before it looks at the last letter of
        // an empty text.
        var dot = open < 0 ? -1 : text.LastIndexOf('.', open);
        if (dot < 1 || text[^1] != ')')
            throw new ContentException(node, $"\"{text}\" is no call; write Thing.Method() or Thing.Method(value).");
        var (owner, method, argument) = (text[..dot], text[(dot + 1)..open], text[(open + 1)..^1].Trim());

        var target = FindObject(owner, typeof(EngineObject)) ?? content.Find(typeof(EngineObject), owner);
        // An entity is asked before its components, and the first method that fits is taken, so
        // the order of components decides between equal names.
        IEnumerable<EngineObject> targets = target is Entity entity ? [entity, .. entity.Components] : [(EngineObject)target];
        foreach (var candidate in targets)
            foreach (var found in MethodsOf(candidate.GetType(), method))
            {
                var parameters = found.GetParameters();
                if (parameters.Length == 0 && argument.Length == 0)
                    return new(candidate, found, null, false);
                if (parameters.Length != 1)
                    continue;
                var takes = parameters[0].ParameterType;
                // The parameter's type decides how the argument is read. If that fails, the error
                // stands and no other overload is tried.
                if (argument.Length > 0)
                    return new(candidate, found, Read(node.WithText(argument.Trim('"', '\'')), takes), false);
                // Nothing is written between the brackets, but the method can take what the event
                // carries; true marks this, as there is no fixed value to store.
                if (eventType != null && takes.IsAssignableFrom(eventType))
                    return new(candidate, found, null, true);
            }
        throw new ContentException(node, $"{owner} has no method {method}({(argument.Length > 0 ? "..." : "")}) that fits.");
    }

    private static IEnumerable<MethodInfo> MethodsOf(Type type, string name)
    {
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        // Fewer parameters come first, so "Open()" prefers a method without any to one that takes
        // the event's value. A property's setter has another name than the property, so it is
        // added separately, at the end.
        var methods = type.GetMethods(Any).Where(method => method.Name == name && !method.IsGenericMethod).OrderBy(method => method.GetParameters().Length);
        return type.GetProperty(name, Any)?.SetMethod is { } setter ? methods.Append(setter) : methods;
    }

    /// <summary>
    /// The constraint is what allows T.Parse, a static interface member, to be called; a plain Type
    /// offers no such call.
    /// </summary>
    private static object ParseText<T>(string text) where T : IParsable<T> => T.Parse(text, CultureInfo.InvariantCulture);
}
