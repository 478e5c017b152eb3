namespace Vorn.Engine;

/// <summary>
/// An asset that is a file of its own kind: a picture, a sound, a text. Content refers to it by the file's name without the ending.
/// </summary>
public interface IFileAsset<TSelf> where TSelf : class, IFileAsset<TSelf>
{
    /// <summary>Endings such as ".ogg", the preferred one first.</summary>
    static abstract IReadOnlyList<string> Endings { get; }

    /// <summary>May run on another thread than the main one.</summary>
    static abstract TSelf ReadFile(string path);
}

/// <summary>A plain text.</summary>
public sealed class TextAsset : Asset, IFileAsset<TextAsset>
{
    public static IReadOnlyList<string> Endings { get; } = [".txt", ".csv", ".md"];

    public string Text { get; private init; } = "";

    public static TextAsset ReadFile(string path) => new() { Text = File.ReadAllText(path) };
}
