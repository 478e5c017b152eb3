/*
 * Puts the services through heavy load and failures: many devices at once, a killed process,
 * damaged files, a second instance and a port in use. Several tests dispose Services and start
 * again on the same data folder, which carries the database, its copy, the port and the signing
 * key from one run to the next. The test with the killed process runs the services by Run in a
 * folder of its own and then opens that folder inside the test.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Vorn.Services.Tests;

/// <summary>Takes all of the machine, so no other test may run beside it.</summary>
[CollectionDefinition(nameof(EnduranceTests), DisableParallelization = true)]
public class Alone;

/// <summary>
/// The shared name ties this class to the collection above, which is what turns parallel running
/// off.
/// </summary>
[Collection(nameof(EnduranceTests))]
public class EnduranceTests : ServicesTest
{
    [Fact]
    public async Task Two_hundred_devices_play_a_day_at_once()
    {
        const int Devices = 200, Answers = 20;
        // Each device writes its own number everywhere, so a value that ends up with another
        // device shows as a wrong number.
        await Task.WhenAll(Enumerable.Range(0, Devices).Select(number => Task.Run(async () =>
        {
            var device = NewDevice();
            var child = await device.StartFamily($"Child {number}");
            await device.SignInToDatabase(child);
            var path = $"profile-progression_v1/{child}";
            await device.Commit(new { document = path, set = new { Name = number, Words = new { } } });
            var words = (await device.Get($"/nuvira/content/{child}?new_word_count=6", ("now_dt", "2026-03-02T03:00:00Z"))).Json.AsArray();
            for (var i = 0; i < Answers; i++)
            {
                // Goes round the words again when they run out: with 6 words, answers 0 and 6 are
                // about the same one. Each word is practised at least once, so practisedTotal
                // equals the number of words and not of answers.
                var word = (string)words[i % words.Count]!["id"]!;
                await device.Post($"/users/{child}/activity", $$"""
                    [{"eventId":"{{i}}","targetId":"{{word}}","activity":"AssembleSyllables","success":true,"endDt":"2026-03-01T12:00:{{i:00}}Z"}]
                    """);
                await device.Commit(new { document = path, update = new[] { new { path = new[] { "Words", $"{i}" }, value = number } } });
            }

            var kept = await device.ReadDocument(path);
            Assert.Equal(number, (int)kept!["Name"]!);
            // Each answer added its own field, so a lost update would leave fewer than twenty.
            Assert.Equal(Enumerable.Repeat(number, Answers), kept["Words"]!.AsObject().Select(word => (int)word.Value!));
            Assert.Equal(words.Count, (int)(await device.Get($"/nuvira/word-stats/{child}")).Json["practisedTotal"]!);
            Assert.Equal($"Child {number}", (string)(await device.Get($"/users/{child}")).Json["name"]!);
        })));
    }

    [Fact]
    public async Task A_killed_process_loses_no_acknowledged_write()
    {
        var folder = Path.Combine(Options.DataFolder, "killed");
        using var process = Run(folder);
        try
        {
            // The first line of output names the address as a word in a sentence, hence the full
            // stop that is cut off.
            var address = (await process.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromMinutes(1)))!.Split(' ').First(word => word.StartsWith("http")).TrimEnd('.');
            var device = new Device(address);
            var child = await device.StartFamily();
            await device.SignInToDatabase(child);
            var path = $"profile-progression_v1/{child}";
            // The updates below need an existing document.
            await device.Commit(new { document = path, set = new { Count = 0 } });

            var acknowledged = 0;
            var writing = Task.Run(async () =>
            {
                for (var count = 1; ; count++)
                {
                    await device.Commit(new { document = path, update = new[] { new { path = new[] { "Count" }, value = count } } });
                    // Raised only after the answer has come, so it never counts a write that is
                    // still under way.
                    Volatile.Write(ref acknowledged, count);
                }
            });
            // Ends as well when the writer fails early, which would otherwise keep this loop
            // waiting for ever.
            while (Volatile.Read(ref acknowledged) < 20 && !writing.IsCompleted)
                await Task.Delay(1);
            process.Kill();
            await process.WaitForExitAsync();
            // The writer has no other end than a failed request. Awaiting it also makes sure that
            // acknowledged no longer changes.
            await Assert.ThrowsAsync<HttpRequestException>(() => writing);

            using var again = LocalServices.Start(new() { DataFolder = folder });
            // The device keeps its address and logins, so it can go on only if the port is the
            // same.
            Assert.Equal(address, again.Address);
            // The kill may fall between storing a write and answering it. With 20 acknowledged, 20
            // or 21 is right and 19 would be a lost write.
            Assert.InRange((int)(await device.ReadDocument(path))!["Count"]!, acknowledged, acknowledged + 1);
        }
        finally
        {
            // A test that fails leaves no service behind.
            process.Kill();
        }
    }

    [Theory]
    [InlineData("not a database ")]
    [InlineData("")]
    public async Task Damaged_files_are_kept_aside_and_the_last_copy_takes_their_place(string content)
    {
        var device = NewDevice();
        await device.StartFamily();
        Restart();
        // Added after the restart, so a copy made only at that start would lack this child.
        await device.Post("/users", new { name = "Bob" });
        Services.Dispose();
        // Spoils the database and the files beside it but leaves the copy whole. The empty content
        // makes empty files, the other one 15,000 characters of text.
        foreach (var file in Directory.GetFiles(Options.DataFolder, "services.db*").Where(file => !file.EndsWith(".copy")))
            File.WriteAllText(file, string.Concat(Enumerable.Repeat(content, 1000)));
        File.WriteAllText(Path.Combine(Options.DataFolder, "port"), "");
        File.WriteAllText(Path.Combine(Options.DataFolder, "signing.key"), "");
        Restart();
        Assert.NotEmpty(Directory.GetFiles(Options.DataFolder, "services.db.damaged-*"));
        // The copy knows both children, and their family is still logged in.
        Assert.NotNull(Services.WentBackTo);
        // The port file was emptied, so the address may be new, but the old token must still be
        // good although signing.key was emptied too.
        device = new(Services.Address) { Token = device.Token };
        Assert.Equal(["Ann", "Bob"], (await device.Get("/users")).Json.AsArray().Select(child => (string)child!["name"]!));

        await device.Delete("/account");
        // The pattern also covers the copy and the damaged files kept aside, so the name must be
        // gone from those as well.
        foreach (var file in Directory.GetFiles(Options.DataFolder, "services.db*"))
        {
            Assert.DoesNotContain("Ann", File.ReadAllText(file));
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
    }

    [Fact]
    public async Task The_services_start_also_when_no_copy_can_be_made()
    {
        // Refuses like a file that another program holds on Windows.
        Directory.CreateDirectory(Path.Combine(Options.DataFolder, "services.db.copy.new"));
        // A directory now has the name under which the new copy would be written, so making the
        // copy fails.
        Restart();
        await NewDevice().StartFamily();
    }

    [Fact]
    public async Task A_second_instance_uses_the_first_and_takes_its_place()
    {
        using var second = LocalServices.Start(Options);
        Assert.False(second.RunsHere);
        Assert.Equal(Services.Address, second.Address);
        var device = NewDevice();
        await device.StartFamily();

        Services.Dispose();
        // Waits at most 600 times 50 ms, which is 30 seconds, for the second instance to take
        // over.
        for (var wait = 0; wait < 600 && !second.RunsHere; wait++)
            await Task.Delay(50);
        // The device still uses the old address and token, so this works only if the second
        // instance serves the same port and data.
        Assert.Single((await device.Get("/users")).Json.AsArray());
    }

    [Fact]
    public async Task A_port_that_somebody_uses_is_waited_for_and_given_up_in_the_end()
    {
        var address = Services.Address;
        Services.Dispose();
        Task starting;
        using (var somebody = new TcpListener(IPAddress.Loopback, new Uri(address).Port))
        {
            somebody.Start();
            starting = Task.Run(Restart);
            // Half a second later the start must still be waiting for the port.
            await Task.Delay(500);
            Assert.False(starting.IsCompleted);
            // Moves the clock past the waiting time. The start is awaited inside the using block,
            // so the port is still taken when the services give up and choose another.
            Clock.Ahead = TimeSpan.FromSeconds(6);
            await starting;
        }
        Assert.NotEqual(address, Services.Address);
        await NewDevice().StartFamily();
    }

    /// <summary>
    /// Runs the services' assembly with the folder as its argument. The output is redirected so
    /// that the test can read the address from it.
    /// </summary>
    private static Process Run(string folder) => Process.Start(new ProcessStartInfo("dotnet", [typeof(LocalServices).Assembly.Location, folder])
    {
        RedirectStandardOutput = true,
    })!;
}
