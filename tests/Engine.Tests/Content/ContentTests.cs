/*
 * Checks how content written as YAML becomes assets, templates and scenes, and how mistakes and
 * unused parts in it are reported. A test writes its files into a temporary folder, calls Open to
 * make that folder the current content, and then loads, checks or changes it. Loading goes on over
 * several frames, so Load and the handle tests run the loop until the work is done. Where content
 * is meant to be right, the test ends by asserting that nothing was logged.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

[Collection(nameof(Alone))]
public sealed class ContentTests : IDisposable
{
    private readonly TestLoop _test = new();
    /// <summary>
    /// The test framework makes a new instance for each test, so each has a folder of its own.
    /// </summary>
    private readonly string _root = Directory.CreateTempSubdirectory("content").FullName;

    public void Dispose()
    {
        _test.Dispose();
        Directory.Delete(_root, recursive: true);
    }

    [Fact]
    public void BuildsASceneWithTypedFieldsAndReferences()
    {
        // Ducat names Penny as its rival and Penny names Ducat, so neither can be finished before
        // the other exists. The keys "worth" and "_worth" both reach the field _worth, as "Rival"
        // and "Other" both reach Other.
        Write("settings/Ducat.yaml", "type: CoinConfig\nworth: 5\nRival: Penny\nLegend: Motto");
        Write("settings/Small.yaml", "type: CoinConfig\nall:\n  Penny: { _worth: 7, Other: Ducat }\n  Cent:");
        Write("words/Motto.txt", "Read on");
        Write("templates/Coin.yaml", """
            layer: 5
            Coin:
              _graphics: Graphics
              _metal: Gold
              _spin: [0, 90, 0]
              OnPickedUp: [ Graphics.SetActive(false) ]
            children:
            - name: Graphics
              at: [0, 0.4, 0]
            """);
        // First refers to Row/Second, which comes later in the file, so references can only be
        // settled once the objects exist. Second changes the template's Graphics child by giving
        // its name, and adds Extra as a new one.
        Write("scenes/Town.yaml", """
            - use: Coin
              name: First
              at: [1, 2, 3]
              turn: 90
              Coin:
                _next: Row/Second
                _config: Ducat
                _later: Cent
                _sides: [Left, Right]
                _flight: { linear: [[0, 0], [1, 3]] }
                _weights: { Gold: 2.5 }
                _shines: [ { Tint: "#ff0000" }, { type: Glitter, Sparks: 4 } ]
                OnWorth: [ self.See(), self.See(10) ]
            - name: Row
              children:
              - name: Second
                use: templates/Coin
                Coin: { _metal: None, _template: templates/Coin }
                children:
                - { name: Graphics, active: false }
                - name: Extra
            """);
        Open();
        var scene = Load("Town");

        var first = scene.Roots[0].Get<Coin>()!;
        var second = scene.Roots[1].Transform.Children[0].Entity.Get<Coin>()!;
        // The curve runs straight from 0 at time 0 to 3 at time 1, which makes 1.5 at 0.5. Left
        // and Right are joined into one flags value.
        Assert.Equal([Metal.Gold, Sides.Left | Sides.Right, new Vector3(0, 90, 0), 1.5f, 2.5f, 2], first.Values);
        Assert.Equal((new Vector3(1, 2, 3), 5), (first.Transform.Position, first.Entity.Layer));
        Assert.Same(second, first.Next);
        // The template's reference to Graphics must lead each coin to its own child and not to a
        // shared one.
        Assert.Same(first.Transform.Children[0].Entity, first.Graphics);
        Assert.Same(second.Transform.Children[0].Entity, second.Graphics);
        Assert.False(second.Graphics!.Active);
        // A child with a name the template knows is merged into it, so there is one Graphics and
        // not two.
        Assert.Equal(["Graphics", "Extra"], second.Transform.Children.Select(child => child.Name));
        Assert.Equal(new Color(1, 0, 0), first.Shines[0].Tint);
        Assert.Equal(4, Assert.IsType<Glitter>(first.Shines[1]).Sparks);

        Assert.Equal(("Ducat", 5, 7, true), (first.Config!.Name, first.Config.Worth, first.Config.Other!.Worth, first.Config.OtherWasFilled));
        // Following the circle leads back to the same object, not to a second copy of Ducat.
        Assert.Same(first.Config, first.Config.Other.Other);
        Assert.Equal("Read on", first.Config.Legend!.Text);

        first.OnPickedUp.Raise();
        Assert.False(first.Graphics!.Active);
        first.OnWorth.Raise(2);
        // self.See() passes on the raised 2 and self.See(10) its own fixed 10, together 12.
        Assert.Equal(12, first.Seen);

        // The template itself can be instantiated. The copy is Gold, as Second's None was not
        // written back, and its hook turns off the copy's child while the template's stays active.
        var copy = Life.Instantiate(second.Template!);
        Assert.Equal(Metal.Gold, copy.Values[0]);
        copy.OnPickedUp.Raise();
        Assert.False(copy.Graphics!.Active);
        Assert.True(second.Template!.Graphics!.Active);
        Assert.Empty(_test.Lines);
    }

    [Fact]
    public void AnAssetStartsFromAnotherOfItsType()
    {
        Write("settings/Ducat.yaml", "type: CoinConfig\nworth: 5\nRival: Penny\nLegend: Motto");
        // Penny starts from Florin, which is in another file and itself starts from Ducat, so the
        // order of the files must not matter.
        Write("settings/Small.yaml", "type: CoinConfig\nall:\n  Penny: { use: Florin, _worth: 7 }\n  Cent: { use: Penny }");
        Write("settings/Florin.yaml", "type: CoinConfig\nuse: Ducat\nRival: Cent");
        Write("words/Motto.txt", "Read on");
        Open();
        var (florin, penny, cent) = (Content.Current.Get<CoinConfig>("Florin"), Content.Current.Get<CoinConfig>("Penny"), Content.Current.Get<CoinConfig>("Cent"));
        // Florin keeps Ducat's 5 but changes the rival to Cent. Penny takes that rival and sets 7.
        // Cent takes both from Penny and so ends up as its own rival.
        Assert.Equal([("Florin", 5, cent), ("Penny", 7, cent), ("Cent", 7, cent)], new[] { florin, penny, cent }.Select(coin => (coin.Name, coin.Worth, coin.Other!)));
        // The legend is written only in Ducat and comes down through Florin and Penny.
        Assert.Equal("Read on", cent.Legend!.Text);
        Assert.Empty(_test.Lines);
    }

    [Fact]
    public void WhoStartsFromAnAssetSaysItsNamedValuesAnew()
    {
        // Names with a dollar sign are looked up among "values", and a value may ask for another,
        // as Face does for Tint. A named list inside a list is spliced in, so the empty Edges adds
        // nothing.
        Write("settings/Ducat.yaml", """
            type: CoinConfig
            values: { Worth: 5, Face: { Tint: $Tint }, Tint: "#ff0000", Edges: [] }
            worth: $Worth
            Shines: [ $Face, $Edges, { Tint: "#00ff00" } ]
            """);
        Write("settings/Penny.yaml", """
            type: CoinConfig
            use: Ducat
            values: { Worth: 7, Tint: "#0000ff", Edges: [ $Face, $Face ] }
            """);
        Open();
        var (ducat, penny) = (Content.Current.Get<CoinConfig>("Ducat"), Content.Current.Get<CoinConfig>("Penny"));
        var (red, green, blue) = (new Color(1, 0, 0), new Color(0, 1, 0), new Color(0, 0, 1));
        Assert.Equal((5, 7), (ducat.Worth, penny.Worth));
        Assert.Equal([red, green], ducat.Shines.Select(shine => shine.Tint));
        // Penny never repeats Shines. Ducat's list is worked out anew with Penny's values: Face is
        // blue, Edges brings two more blue ones, and the written green stays last.
        Assert.Equal([blue, blue, blue, green], penny.Shines.Select(shine => shine.Tint));
        Assert.Empty(_test.Lines);
    }

    [Fact]
    public void HandlesCompleteOnceLoadedUnlessReleased()
    {
        Write("settings/Ducat.yaml", "type: CoinConfig");
        Write("settings/Penny.yaml", "type: CoinConfig");
        Write("words/Motto.txt", "Read on");
        Open();
        // Deleted only after Open, so the content still knows the name Motto but can't read the
        // text. That makes an error of reading, unlike the unknown name Dime.
        File.Delete(Path.Combine(_root, "words/Motto.txt"));
        var (ducat, penny, none) = (new AssetRef<CoinConfig>("Ducat"), new AssetRef<CoinConfig>("Penny"), new AssetRef<CoinConfig>("Dime"));
        Assert.Equal((true, false, false), (ducat.IsValid, none.IsValid, default(AssetRef<CoinConfig>).IsValid));

        var calls = new List<string>();
        var (loading, released, missing, unreadable) = (ducat.Load(), penny.Load(), none.Load(), new AssetRef<TextAsset>("Motto").Load());
        loading.OnCompleted(handle => calls.Add(handle.Result!.Name));
        released.OnCompleted(_ => calls.Add("released"));
        missing.OnCompleted(handle => calls.Add($"{handle.Succeeded}"));
        // Load only starts the work; the callbacks below are added while it is still going on.
        Assert.False(loading.Done);
        released.Release();
        _test.Until(() => loading.Done && missing.Done && unreadable.Done);
        // A released handle never calls back though it counts as done, while an unknown name does
        // call back, without success. The calls are sorted because the order of completion is left
        // open.
        Assert.Equal(["Ducat", "False"], calls.Order());
        Assert.True(released.Done);
        Assert.NotNull(unreadable.Error);

        // For an asset that is already there the callback runs inside OnCompleted, with no frame
        // in between.
        ducat.Load().OnCompleted(handle => calls.Add("at once"));
        Assert.Equal("at once", calls[^1]);
        // Releasing the earlier handle doesn't spoil the asset: a new one can load it, here
        // without running the loop.
        Assert.Equal("Penny", penny.Load().WaitForCompletion()!.Name);
    }

    [Fact]
    public void TheCheckNamesFileLineAndFieldOfEveryMistake()
    {
        Write("settings/Ducat.yaml", "type: CoinConfig\nworht: 5");
        Write("settings/Odd.yaml", "type: Banknote");
        Write("settings/Broken.yaml", "type: [");
        // Several mistakes share one object, so a wrong field must not stop the reading of the
        // next. self.SetActive(false) is right and stands beside the wrong call to show that only
        // the latter is reported.
        Write("scenes/Town.yaml", """
            - name: Purse
              colour: red
              Coin:
                _next: Nobody
                _metal: Tin
                _spin: [0, 1]
                _shines: [ { Strength: much } ]
                _later: Dime
                OnPickedUp: [ self.Vanish(), self.SetActive(false) ]
              Coyn:
                _metal: Gold
            - use: templates/Lop
            """);
        Write("templates/Loop.yaml", "use: Loop");
        Write("settings/Debt.yaml", "type: CoinConfig\nworth: -1");
        // Egg and Hen start from each other, and both are reported. Odd exists as a file but is no
        // CoinConfig, so Stray can't start from it.
        Write("settings/Small.yaml", "type: CoinConfig\nall:\n  Egg: { use: Hen }\n  Hen:\n    use: Egg\n  Stray: { use: Odd }");
        // Round's value asks for itself, which counts as not being there and is told once, at the
        // value and not again at the field. Spare sets a value that nothing reads.
        Write("settings/Values.yaml", "type: CoinConfig\nall:\n  Round:\n    values: { Worth: $Worth }\n    worth: $Worth\n  Spare: { values: { Wroth: 5 } }");
        // Doll gives the check a figure whose bones are known. The names in Wave and Waves are
        // held against it, and the near miss ArmL is offered as the likely one.
        Write("templates/Doll.yaml", "Animator: { Controller: Waves }\nchildren:\n- name: ArmL");
        Write("animations/Wave.yaml", "type: AnimationClip\nKeys:\n- Time: 0\n  Bones:\n    ArmL: { Turn: [0, 0, 90] }\n    AmrL: { Turn: [0, 0, 90] }");
        Write("animations/Waves.yaml", "type: AnimatorController\nLayers:\n- States: [{ Motions: [{ Clip: Wave }] }]\n  From: ArmLL");
        Open();
        var problems = Content.Current.Check();
        string[] expected =
        [
            "settings/Broken.yaml:2: ", "settings/Ducat.yaml:2: Ducat.worht: CoinConfig has no such field", "settings/Odd.yaml:1: there is no asset type Banknote",
            "settings/Debt.yaml:1: Debt: a coin can't be a debt.",
            "scenes/Town.yaml:2: Purse.colour: ", "scenes/Town.yaml:4: Purse.Coin._next: there is no Coin called Nobody",
            "scenes/Town.yaml:5: Purse.Coin._metal: Metal has no value Tin", "scenes/Town.yaml:6: Purse.Coin._spin: 3 numbers",
            "scenes/Town.yaml:7: Purse.Coin._shines.[0].Strength: ", "scenes/Town.yaml:8: Purse.Coin._later: there is no CoinConfig called Dime",
            "scenes/Town.yaml:9: Purse.Coin.OnPickedUp: self has no method Vanish", "scenes/Town.yaml:10: Purse: there is no component Coyn; there is Coin.",
            "scenes/Town.yaml:12: use: there is no template templates/Lop; there is templates/Loop.", "templates/Loop.yaml:1: use: template Loop uses itself",
            "settings/Values.yaml:4: Round: there is no value Worth", "settings/Values.yaml:6: Spare: nothing asks for a value Wroth",
            "settings/Small.yaml:5: use: Egg uses itself", "settings/Small.yaml:3: use: Hen uses itself", "settings/Small.yaml:6: use: there is no CoinConfig called Odd",
            "animations/Wave.yaml:6: Wave: no figure has a bone AmrL; there is ArmL.", "animations/Waves.yaml:4: Waves: no figure has a bone ArmLL; there is ArmL.",
        ];
        Assert.All(expected, start => Assert.Contains(problems, problem => problem.StartsWith(start, StringComparison.Ordinal)));
        // The equal count matters as much as the list: one mistake must not draw further messages
        // after it.
        Assert.Equal(expected.Length, problems.Count);
    }

    [Fact]
    public void AChangedAssetTakesItsNewValuesInPlace()
    {
        Write("settings/Small.yaml", "type: CoinConfig\nall:\n  Penny: { _worth: 7 }");
        // Cent has no value of its own and sits in a file that isn't touched, so it can change
        // only by following Penny.
        Write("settings/Cent.yaml", "type: CoinConfig\nuse: Penny");
        Open();
        Content.Current.FollowChanges();
        var (penny, cent) = (Content.Current.Get<CoinConfig>("Penny"), Content.Current.Get<CoinConfig>("Cent"));
        Write("settings/Small.yaml", "type: CoinConfig\nall:\n  Penny: { _worth: 9 }");
        // The variables still hold the objects fetched before the change, so the wait ends only if
        // those very objects are refilled.
        _test.Until(() => penny.Worth == 9 && cent.Worth == 9);
        Content.Current.Dispose();
    }

    [Fact]
    public void FiveThousandObjectsLoadWithoutALongFrame()
    {
        Write("templates/Coin.yaml", "Coin: { _graphics: Graphics, _spin: [0, 90, 0] }\nchildren:\n- name: Graphics\n  at: [0, 1, 0]");
        Write("scenes/Small.yaml", "- use: Coin");
        // Each of the 2500 coins brings its Graphics child along, which makes 5000 objects.
        Write("scenes/Large.yaml", string.Concat(Enumerable.Range(0, 2500).Select(i => $"- name: Coin{i}\n  use: Coin\n  at: [{i}, 0, 0]\n  Coin:\n    _metal: Gold\n    _weights: {{ Gold: 1 }}\n")));
        Open();
        // The small scene goes first so that the template and the loading code have been used once
        // before anything is measured.
        Load("Small");
        var load = Scenes.LoadAdditive("Large");
        // Processor time: it stays the same however busy the machine is.
        var (started, longest) = (Environment.CpuUsage.TotalTime, TimeSpan.Zero);
        // The upper limit ends the test if the load never completes.
        for (var i = 0; i < 20_000 && !load.Done; i++)
        {
            var before = Environment.CpuUsage.TotalTime;
            _test.Frames();
            // Until the first progress the file is read on other threads.
            if (load.Progress > 0 && Environment.CpuUsage.TotalTime - before is var frame && frame > longest)
                longest = frame;
            // Gives the threads that read the file a chance to run; this time lies outside the
            // measured frame but counts towards the whole.
            Thread.Sleep(1);
        }
        Assert.Equal(2500, load.Scene!.Roots.Count);
        var whole = Environment.CpuUsage.TotalTime - started;
        // The load as a whole may take up to 3 seconds of processor time, but no single frame 100
        // ms.
        Assert.True(whole.TotalSeconds < 3 && longest.TotalMilliseconds < 100, $"{whole.TotalMilliseconds:0} ms, longest frame {longest.TotalMilliseconds:0} ms");
    }

    [Fact]
    public void WhatNobodyNamesIsFound()
    {
        // Groat is named by Bread and Farthing by Groat, and Farthing in turn names Motto, so none
        // of them is reported. Guinea is named only by a price, which merely describes it, and
        // Moidore by nothing.
        Write("settings/Coins.yaml", "type: CoinConfig\nall:\n  Groat: { Other: Farthing }\n  Farthing: { Legend: Motto }\n  Guinea:\n  Moidore:");
        Write("words/Motto.txt", "Nobody reads this");
        Write("templates/Bread.yaml", "Coin: { _config: Groat, _prices: [{ Coin: Guinea, Loaves: 90 }] }");
        // Crumb uses Bread, but that doesn't make Crumb itself used.
        Write("templates/Crumb.yaml", "use: Bread");
        Write("scenes/Bakery.yaml", "- use: Bread");
        Open();
        // The last line is about code and not content: the field _later of Coin is never filled by
        // any of these files.
        Assert.Equal(
        [
            "settings/Coins.yaml:5: nobody names the CoinConfig Guinea.",
            "settings/Coins.yaml:6: nobody names the CoinConfig Moidore.",
            "templates/Crumb.yaml: nobody names it.",
            "Coin._later: no content gives it its CoinConfig.",
        ], Content.Current.FindUnused(typeof(Coin).Assembly));
    }

    /// <summary>
    /// Call it after the files are written. The assembly passed in is the one that holds
    /// CoinConfig, Coin and the records named in the YAML.
    /// </summary>
    private void Open()
    {
        // From the first frame on, what is awaited comes back to the loop and not to the test runner.
        _test.Frames();
        Content.Open([_root], typeof(ContentTests).Assembly);
    }

    /// <summary>
    /// Runs frames until the load is done; only then is the scene read from it.
    /// </summary>
    private Scene Load(string name)
    {
        var load = Scenes.LoadAdditive(name);
        _test.Until(() => load.Done);
        return load.Scene!;
    }

    /// <summary>
    /// Makes the folders on the way and replaces a file that is already there, which the test of
    /// changed assets relies on.
    /// </summary>
    private void Write(string path, string text)
    {
        var full = Path.Combine(_root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }
}
