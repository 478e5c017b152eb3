namespace Vorn.Engine;

/// <summary>One class of assets that are files of their own kind, callable without knowing the class.</summary>
internal abstract class FileKind
{
    public abstract Type Type { get; }
    public abstract IReadOnlyList<string> Endings { get; }
    public abstract object Read(string path);

    /// <summary>None for classes that no file stands for.</summary>
    public static FileKind? Of(Type type) =>
        type.IsClass && type.GetInterfaces().Any(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IFileAsset<>) && face.GetGenericArguments()[0] == type)
            ? (FileKind)Activator.CreateInstance(typeof(FileKind<>).MakeGenericType(type))! : null;
}

internal sealed class FileKind<T> : FileKind where T : class, IFileAsset<T>
{
    public override Type Type => typeof(T);
    public override IReadOnlyList<string> Endings => T.Endings;

    public override object Read(string path)
    {
        var asset = T.ReadFile(path);
        if (asset is Asset { Name.Length: 0 } unnamed)
            unnamed.Name = Path.GetFileNameWithoutExtension(path);
        return asset;
    }
}
