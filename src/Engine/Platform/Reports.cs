namespace Vorn.Engine;

/// <summary>Stands in for services that only receive (analytics, install attribution): one line of JSON for each call, in a file of this device.</summary>
public sealed class Reports(string fileName)
{
    private const long LongestFile = 5 << 20;

    /// <summary>Off until someone may collect.</summary>
    public bool Enabled { get; set; }

    /// <summary>Deletes what was collected.</summary>
    public void Clear()
    {
        foreach (var ending in (string[])["", ".old"])
            File.Delete(DataFolder.Of(fileName) + ending);
    }

    public void Add(string call, object? data = null)
    {
        if (!Enabled)
            return;
        try
        {
            var path = DataFolder.Of(fileName);
            if (File.Exists(path) && new FileInfo(path).Length > LongestFile)
                File.Move(path, path + ".old", overwrite: true);
            File.AppendAllText(path, Json.Write(new { time = GameLoop.Current.UtcNow, call, data }, omitNulls: true) + "\n");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A report can't be written: {failure.Message}");
        }
    }
}
