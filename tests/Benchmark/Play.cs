/*
 * Starts the whole game in a temporary folder and measures what the HUD costs in a frame and how
 * long the child's room takes to open. HudAndMenu waits for the street or the first menu, chooses
 * a character if asked, ends the introduction and then takes its measurements in the same running
 * game. Nothing moves unless a method here calls the loop: Run gives a fixed number of frames,
 * Until as many as a condition needs. Each measurement leaves the game in the street, where the
 * next one begins.
 */
using System.Diagnostics;
using Vorn.Core;
using Vorn.Project.Messages;
using Vorn.Services;

namespace Vorn.Benchmark;

/// <summary>The whole game on the pier, without a window.</summary>
internal static class Play
{
    private const float Frame = 1 / 60f;

    public static void HudAndMenu(Report report)
    {
        var folder = Directory.CreateTempSubdirectory("benchmark");
        // A new child is asked nothing and plays.
        string[] content = [new ServiceOptions().ContentFolder, "tests/QuickStart"];
        // The block ends before the folder is deleted, so the host is disposed while its files are
        // still there.
        using (var host = new GameHost(new HostOptions(folder.FullName) { ContentFolders = content }))
        {
            host.Begin();
            Until(host.Loop, () => GameSceneController.Instance is { CurrentState: PlayingState or MenuState });
            var game = GameSceneController.Instance!;
            if (game.CurrentState is MenuState)
                ChooseSomebody(host.Loop);
            game.Profile.Ftue.DebugFinishFtue();
            Run(host.Loop, 120);
            report.Add("the HUD with everything on it", HudCost(host.Loop, game), 1, "ms");

            // The same call twice: the first also pays for whatever is loaded or compiled only
            // once, so the two rows must keep this order.
            report.Add("from the street into the child's room, the first time", OpenMenu(host.Loop), 0.3, "s");
            report.Add("from the street into the child's room", OpenMenu(host.Loop), 0.3, "s");
        }
        folder.Delete(recursive: true);
    }

    /// <summary>In turns, with and without it, so that a busy moment of the machine hits both.</summary>
    private static double HudCost(GameLoop loop, GameSceneController game)
    {
        var costs = new List<double>();
        for (var turn = 0; turn < 30; turn++)
        {
            game.Hud.Entity.SetActive(false);
            // Some frames pass untimed after each switch, so that the work of switching does not
            // fall into the median.
            Run(loop, 5);
            var without = Report.Median(15, () => loop.Frame(Frame));
            game.Hud.Entity.SetActive(true);
            Fill(game);
            Run(loop, 5);
            costs.Add(Report.Median(15, () => loop.Frame(Frame)) - without);
        }
        // Each cost is the difference of two medians from one turn. Of the 30 sorted costs, number
        // 15 counted from zero is taken.
        costs.Sort();
        return costs[costs.Count / 2];
    }

    private static void Fill(GameSceneController game)
    {
        foreach (var food in game.GameConfig.FoodsConfig.FoodConfigs)
            game.Pawn.Abilities.AddAbilites(food.Abilities, 0.4f);
        new ShowMessageEvent { MessageType = Content.Current.Get<MessageType>("League"), MessageTemplate = Content.Current.Template("interface/QuestMessage") }.Raise();
        new ShowMessageEvent { MessageType = Content.Current.Get<MessageType>("MissionDone"), MessageTemplate = Content.Current.Template("interface/MissionMessage") }.Raise();
        foreach (var banner in (string[])["One", "Two", "Three"])
            game.Hud.Annoucements.ShowMessage(banner);
        game.Hud.ShowMessage("Something that takes two lines to say, so that it is measured as well.", Content.Current.Template("interface/Speaker"), null, false, false, null, null);
    }

    /// <summary>At 60 frames a second, since files are read beside them.</summary>
    private static double OpenMenu(GameLoop loop)
    {
        var (opening, input) = (Stopwatch.StartNew(), Vorn.Project.Pawn.GameInput.Instance!);
        new OpenMenuEvent(MenuView.Inventory).Raise();
        do
        {
            // A frame done early waits until about 16.7 ms are over; a late one goes on at once.
            var begun = opening.Elapsed;
            loop.Frame(Frame);
            while ((opening.Elapsed - begun).TotalSeconds < Frame)
                Thread.Sleep(1);
        }
        while (!input.CanCloseMainMenu);
        // Read before the frames below, which let the room settle and bring the game back to the
        // street for the next call.
        var seconds = opening.Elapsed.TotalSeconds;
        Run(loop, 60);
        new StartPlayEvent().Raise();
        Run(loop, 60);
        return seconds;
    }

    private static void ChooseSomebody(GameLoop loop)
    {
        SelectCharacterFtueView? view = null;
        // The condition also stores what it finds. Until returns only when that is not null and
        // throws otherwise, so the view can be used below.
        Until(loop, () => (view = Life.FindFirst<SelectCharacterFtueView>()) != null);
        Run(loop, 60);
        view!.GetInChildren<SelectCharacterFtueDisplay>()!.Button.Press();
        view.ContinueButton.Press();
        Until(loop, () => GameSceneController.Instance is { CurrentState: PlayingState });
    }

    private static void Run(GameLoop loop, int frames)
    {
        for (var i = 0; i < frames; i++)
            loop.Frame(Frame);
    }

    private static void Until(GameLoop loop, Func<bool> isSo)
    {
        // The condition is asked before each frame, so one that already holds costs none. The
        // limit is two minutes of real time, not game time, and the pause gives work beside the
        // loop a moment.
        for (var clock = Stopwatch.StartNew(); !isSo(); Thread.Sleep(1))
        {
            if (clock.Elapsed.TotalMinutes > 2)
                throw new TimeoutException("The game never came so far.");
            loop.Frame(Frame);
        }
    }
}
