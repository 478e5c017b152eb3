using System.Collections.Concurrent;

namespace Vorn.Engine;

/// <summary>Designers tune while the game runs: a changed file counts from the next frame on.</summary>
public sealed partial class Content
{
    private readonly ConcurrentQueue<string> _changed = new();
    private readonly List<FileSystemWatcher> _watchers = [];

    /// <summary>
    /// Assets take the new values in place. Templates, scenes and files of their own kind are new when they are asked for next.
    /// </summary>
    public void FollowChanges()
    {
        foreach (var root in _roots)
        {
            var watcher = new FileSystemWatcher(root) { IncludeSubdirectories = true, NotifyFilter = NotifyFilters.LastWrite | NotifyFilters.FileName };
            watcher.Changed += (_, change) => _changed.Enqueue(change.FullPath);
            // Many editors write a new file and put it in the old one's place.
            watcher.Renamed += (_, change) => _changed.Enqueue(change.FullPath);
            _watchers.Add(watcher);
            try
            {
                watcher.EnableRaisingEvents = true;
            }
            catch (IOException failure)
            {
                // Systems watch a limited number of folders for all programs together.
                Log.Warning($"Content: changed files are not read again in this run. {failure.Message}");
            }
        }
        GameLoop.Current.Add(Phase.Input, TakeChanges);
    }

    public void Dispose() => _watchers.ForEach(watcher => watcher.Dispose());

    private void TakeChanges()
    {
        if (_changed.IsEmpty)
            return;
        var paths = new HashSet<string>();
        while (_changed.TryDequeue(out var path))
            paths.Add(Path.GetFullPath(path));
        foreach (var file in _files.All)
            if (paths.Contains(Path.GetFullPath(file.Path)))
                ReadAgain(file);
    }

    private void ReadAgain(ContentFile file)
    {
        try
        {
            Refresh(file);
            Log.Info($"Content: {file.Shown} was read again.");
        }
        catch (ContentException problem)
        {
            _report(problem);
        }
        catch (IOException)
        {
            // Still being written: once more in the next frame.
            _changed.Enqueue(file.Path);
        }
    }

    private void Refresh(ContentFile file)
    {
        _expanded.Clear();
        _templates.Clear();
        Icons.Clear();
        foreach (var key in _fileAssets.Keys.Where(key => key.Path == file.Path))
            _fileAssets.TryRemove(key, out _);
        if (file.Kind != ContentKind.Settings)
            return;
        var changed = new HashSet<AssetEntry>();
        foreach (var written in AssetShelf.EntriesOf(file, Parse(file), _report))
            if (_assets.Value.Find(written.Key).FirstOrDefault(entry => entry.Key == written.Key) is { } known)
            {
                known.Fields = written.Fields;
                changed.Add(known);
            }
        // Whoever starts from another may start from one of these.
        foreach (var entry in _assets.Value.All.Where(entry => changed.Contains(entry) || entry.Fields["use"] != null))
            if (entry.Instance is { } asset)
                Fill(asset, entry);
    }
}
