/*
 * Checks that preferences last on disk and that names cannot lead out of the data folder. Each
 * test gets a folder of its own, named by a fresh GUID, which the constructor passes to
 * DataFolder.Use and Dispose deletes. Calling Use again with the same folder plays the part of a
 * restart: what is read afterwards must have come from disk.
 */
namespace Vorn.Engine.Tests.Storage;

public sealed class PreferencesTests : IDisposable
{
    private readonly TestLoop _test = new();
    private readonly string _folder = Path.Combine(Path.GetTempPath(), "preferences-" + Guid.NewGuid());

    public PreferencesTests() => DataFolder.Use(_folder);

    public void Dispose()
    {
        _test.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void LastsAndIsTheOwnersAlone()
    {
        Preferences.Set("127.0.0.1:80.set-cookie", "a");
        Preferences.Set("speed", 1.5f);
        Preferences.Set("", 3);
        DataFolder.Use(_folder);
        Assert.Equal(("a", 1.5f, 3, ""), (Preferences.GetText("127.0.0.1:80.set-cookie"), Preferences.GetFloat("speed"), Preferences.GetInt(""), Preferences.GetText("absent")));
        if (!OperatingSystem.IsWindows())
        {
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(DataFolder.Of("preferences.json")));
            // The mask keeps the six permission bits of group and others, so the folder must grant
            // them nothing.
            Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(_folder) & (UnixFileMode)0b111_111);
        }
        Preferences.Set("speed", null);
        DataFolder.Use(_folder);
        Assert.False(Preferences.Has("speed"));
    }

    [Theory]
    [InlineData("{\"a\":")]
    [InlineData("")]
    public void ADamagedFileIsSetAsideAndTheCopyOfTheLastStartTakesItsPlace(string damaged)
    {
        Preferences.Set("login", "a");
        DataFolder.Use(_folder);
        Assert.Equal("a", Preferences.GetText("login"));
        File.WriteAllText(DataFolder.Of("preferences.json"), damaged);
        // Two starts, because the copy must serve the first and the value must still be there at
        // the second. A single damaged file at the end shows that the second start had nothing to
        // set aside.
        for (var start = 0; start < 2; start++)
        {
            DataFolder.Use(_folder);
            Assert.Equal("a", Preferences.GetText("login"));
        }
        Assert.Contains(_test.Lines, line => line.Kind == LogKind.Warning && line.Message.Contains("set aside"));
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(Directory.GetFiles(_folder, "*.damaged-*"))));
    }

    [Theory]
    [InlineData("../other")]
    [InlineData("/etc/passwd")]
    [InlineData("")]
    public void NoNameLeadsOutOfTheFolder(string name) => Assert.Throws<ArgumentException>(() => DataFolder.Of(name));
}
