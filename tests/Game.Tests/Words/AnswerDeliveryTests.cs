/*
 * Follows answers from the word model to the local backend and back, through outages, restarts, a
 * change of child and error replies. Answer plays one word, WaitForPendingEventsAsync gives the
 * queue its chance to be sent, and Solved asks the backend what it has counted. A number above 1
 * there means a double delivery, a missing word a loss.
 */
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;

namespace Vorn.Project.Tests;

/// <summary>Every answer reaches the backend once and under the right child, whatever happens on the way.</summary>
public sealed class AnswerDeliveryTests : ChildTest
{
    private WordEventsProfileModel _model;

    public AnswerDeliveryTests() => _model = Load(Child);

    /// <summary>
    /// Builds a fresh model on the same data folder and backend, so calling it again stands for a
    /// new process.
    /// </summary>
    private WordEventsProfileModel Load(string child)
    {
        var analytics = new ProjectAnalytics(null, usesDevEnvironment: false);
        analytics.StartTracking(null);
        var model = new WordEventsProfileModel(WallClock.Instance, Backend, analytics, new());
        model.OnLoadingProfile(child);
        return model;
    }

    private void Answer(string word, bool success = true)
    {
        // The activity is started before its result is registered, as in play.
        _model.StartWordActivity(new(word, WordActivityType.AssembleSyllables, null));
        _model.RegisterWordInteraction(new(word, word, success, null, WordActivityType.AssembleSyllables, null));
    }

    /// <summary>Each word that the backend counts as solved, with the number of times.</summary>
    private string Solved(string child)
    {
        // Reads one page of 50 words, plenty for these tests, and sorts it so that the order of
        // arrival does not matter.
        var page = Run(Backend.GetWordCollectionAsync<WordData>(child, "US", 1, 50, RequestBehaviourVorn.GetNoErrorHandling(), default));
        return string.Join(' ', page.Data!.Select(word => $"{word.Id}{word.CompletedActivities!.Length}").Order());
    }

    [Fact]
    public void AnswersSurviveOutageAndRestartAndArriveOnce()
    {
        Answer("legend");
        Run(_model.WaitForPendingEventsAsync(default));
        Assert.Equal("legend1", Solved(Child));

        Services.Switches.Offline = true;
        // The wrong answer is delivered too but does not count as solved, hence canoe1 and not
        // canoe2.
        Answer("canoe", success: false);
        Answer("canoe");
        Answer("pebble");
        // Offline, nobody waits for the backend.
        Run(_model.WaitForPendingEventsAsync(default));

        // The process ends without a farewell; the next one finds the answers.
        Services.Switches.Offline = false;
        _model = Load(Child);
        Run(_model.WaitForPendingEventsAsync(default));
        Assert.Equal("canoe1 legend1 pebble1", Solved(Child));
    }

    [Fact]
    public void AnswersNeverReachASibling()
    {
        var sibling = AddChild("Ben");
        Services.Switches.Offline = true;
        Answer("glacier");
        Run(_model.OnUnloadingProfileAsync(default));
        // No profile is loaded at this moment, so this answer belongs to nobody and must turn up
        // under neither child.
        Answer("legend");
        Services.Switches.Offline = false;

        _model.OnLoadingProfile(sibling);
        Answer("canoe");
        Run(_model.WaitForPendingEventsAsync(default));
        // The answer given offline has waited for its own child and leaves when that child is
        // loaded again.
        _model.OnLoadingProfile(Child);
        Run(_model.WaitForPendingEventsAsync(default));
        Assert.Equal(("glacier1", "canoe1"), (Solved(Child), Solved(sibling)));
    }

    [Theory]
    [InlineData(500, 2)]
    [InlineData(429, 1)]
    [InlineData(418, 1)]
    public void ABackendInTroubleIsAskedAgain(int status, int times)
    {
        Services.Switches.FailNext(status, times);
        Answer("legend");
        // Waits until the forced errors are used up, counted by their log lines, so that the
        // seconds that follow belong to the pause after the last one.
        FramesUntil(() => Lines.Count(line => line.Message.StartsWith("SendAsync")) == times);
        // Ten seconds of patience.
        Frames(11, 1);
        Run(_model.WaitForPendingEventsAsync(default));
        Assert.Equal("legend1", Solved(Child));
    }
}
