/*
 * Plays family journeys through the start screens and the parents' area, written as scripts with
 * one step on a line. EveryRoadEndsWell goes through a script in order: a line that opens with a
 * step word runs its case, and other lines go to the running game as things to press, tick or fill
 * in. The runs of one test come from Start and share one temporary folder, so a later run finds
 * what an earlier one left, and other devices meet the same accounts. A run has to end before the
 * next one begins. Two further tests press keys while a login is under way.
 */
using System.Text;
using System.Text.RegularExpressions;
using Vorn.Core.Tests.Backend;
using Vorn.Core.VornBackend;

namespace Vorn.Journeys;

/// <summary>Families on their way into the game and in the parents' area: the real screens, the real services, and somebody who reads and presses.</summary>
public sealed class WayInTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new object of this class for each journey, so a script begins with an empty
    /// folder and keeps it through its restarts. The devices' files and the services' outbox both
    /// lie in it, so one search through it can show whether a deleted child left a trace.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("way-in-").FullName;

    /// <summary>
    /// Stands in for the parent's browser: it fetches the pages that the game opens and sends the
    /// password form.
    /// </summary>
    private readonly HttpClient _web = new();
    /// <summary>
    /// Field initialisers run before the constructor's body, so this still catches the opener that
    /// was there before the test put in its own. Dispose needs it, because the opener is static and
    /// outlives the test.
    /// </summary>
    private readonly Action<Uri> _opener = Browser.Opener;
    /// <summary>
    /// Profile ids of the children that have played, gathered by the "-&gt;" step for "nothing of".
    /// An id stays the same when a child is renamed, as from Lina to Lina-Marie, and a child that
    /// plays again is held just once.
    /// </summary>
    private readonly HashSet<string> _children = [];
    /// <summary>
    /// The address the game last asked to have opened. The "page" and "letter" steps set it back to
    /// null after reading it, so that the next wait for an address isn't met by an old one.
    /// </summary>
    private Uri? _opened;

    /// <summary>
    /// Addresses are kept instead of opened, so no real browser starts. The scheme has to agree
    /// with the one at the front of the address that the "ended link" step feeds in.
    /// </summary>
    public WayInTests() => (Browser.Opener, AppLinks.Scheme) = (address => _opened = address, "rovlexgame");

    /// <summary>
    /// The statics go back first, since later tests in the same process would meet them; the Apple
    /// factory is set by NobodyLeavesWhileAppleSignsIn. The folder goes last, and the tests have
    /// disposed of their runs by then, in a finally or by a using.
    /// </summary>
    public void Dispose()
    {
        Browser.Opener = _opener;
        AppleAuthPlatform.CreateManager = null;
        _web.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Pairs of a title and a script. Step words are matched with their case, so "settings" walks
    /// from play to the settings screen while "Settings" is a label to press. A label that begins
    /// with a step word and a blank, or is just that word, would be taken for a step, so a new step
    /// word must not clash with a label in use.
    /// </summary>
    public static TheoryData<string, string> Journeys => new()
    {
        { "A new family reaches the town, and the next time goes straight there", """
            introduce Mika
            -> Mika
            start again
            -> Mika
            """ },
        { "A parent finds the password in the mail, reads the report, cares for the children, and has everything deleted", """
            introduce Mika
            -> Mika
            settings
            services wait
            Parents' area
            key Escape
            services answer
            Parents' area
            ? You have not yet set a password for your account.
            Ok
            mail three green hats
            Password: three blue hats
            Open
            ? The e-mail address or the password is wrong.
            Password: three green hats
            Open
            ? Playing now
            Progress report
            page A word a day is enough
            letter about an error
            Add a child
            Name: Lina
            Grade > 4
            Level > Advanced
            Add this child
            Yes
            -> Lina
            settings
            Parents' area
            Password: three green hats
            Open
            Settings
            Name: Lina-Marie
            Harder
            key Enter
            Yes
            -> Lina-Marie
            settings
            Parents' area
            Password: three green hats
            Open
            Settings
            Delete this child
            [x] I confirm
            Yes
            -> Mika
            settings
            Parents' area
            Password: three green hats
            Open
            Settings
            services wait
            Delete this child
            key Escape
            services answer
            Settings
            services wait
            Link to this child
            key Escape
            services answer
            Settings
            Delete this child
            ? Removing all profiles from your account is not supported.
            Ok
            Cancel
            Account and data
            Delete Account
            Delete everything
            New to Rovlex? Sign up!
            nothing of Mika
            """ },
        { "What another device has deleted leaves nothing here either", """
            introduce Mika
            -> Mika
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            Open
            Add a child
            Name: Lina
            Grade > 4
            Level > Advanced
            Add this child
            Yes
            -> Lina
            gone elsewhere
            start again
            Mika
            -> Mika
            settings
            Parents' area
            Password: three green hats
            Open
            Account and data
            Delete Account
            Delete everything
            New to Rovlex? Sign up!
            nothing of Lina
            """ },
        { "A child's link signs another device in, once, and reminders come there too while they are wanted; a third one knows the password, after many wrong ones and an Escape too early, and deletes everything on all three", """
            introduce with reminders Mika
            -> Mika
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            services wait
            Open
            key Escape
            services answer
            Parents' area
            Password: three green hats
            Open
            Share
            Copy the link
            on Tablet
            link
            ? Mika, Mika@example.com
            key Enter
            -> Mika
            planned ChildReminders ParentInsights
            on Phone
            link
            ? It worked once or for ten minutes.
            Ok
            Log in with e-mail
            Email: Mika@example.com
            Password: one
            Log in, until: That was wrong too often.
            later
            Password: three green hats
            services wait
            Log in
            key Escape
            services answer
            -> Mika
            settings
            Parents' area
            Password: three green hats
            Open
            Notifications
            [x] Remind my child to play
            Close
            on Tablet
            -> Mika
            planned ParentInsights
            on Phone
            -> Mika
            settings
            Parents' area
            Password: three green hats
            Open
            Account and data
            Delete Account
            Delete everything
            New to Rovlex? Sign up!
            on Tablet
            New to Rovlex? Sign up!
            start again
            New to Rovlex? Sign up!
            nothing of Mika
            """ },
        { "A family of four signs out, and whoever logs in again chooses who plays; nobody is reminded who doesn't want it or has left", """
            introduce with reminders Mika
            -> Mika
            planned ChildReminders ParentInsights
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            Open
            Notifications
            [x] Remind my child to play
            Close
            planned ParentInsights
            Add a child
            Name: Lina
            Grade > 4
            Level > Advanced
            Add this child
            Yes
            -> Lina
            settings
            Parents' area
            Password: three green hats
            Open
            Add a child
            Name: Noah
            Grade > 4
            Level > Advanced
            Add this child
            Yes
            -> Noah
            settings
            Parents' area
            Password: three green hats
            Open
            Add a child
            Name: Zoe
            Grade > 4
            Level > Advanced
            Add this child
            Yes
            -> Zoe
            settings
            Parents' area
            Password: three green hats
            Open
            Account and data
            Sign out on this computer
            Sign Out
            Log in with e-mail
            planned
            Email: mika@example.com
            Password: three green hats
            Log in
            ? Mika
            ? Lina
            ? Zoe
            Noah
            -> Noah
            """ },
        { "Another family's link brings its reminders along, also to a device on which nobody wanted any", """
            introduce with reminders Mika
            -> Mika
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            Open
            Share
            Copy the link
            on Phone
            introduce Lina
            -> Lina
            link
            [x] I know where this link comes from.
            Change
            -> Mika
            turn away
            planned ChildReminders ChildReminders ChildReminders ChildReminders
            """ },
        { "A window that is closed half-way costs nothing that was answered to the services", """
            New to Rovlex? Sign up!
            Let's play!
            English (US)
            start again
            New to Rovlex? Sign up!
            Let's play!
            English (UK)
            School year 2
            Beginner
            Name: Mika
            Continue
            Email: mika
            start again
            Email: mika@example.com
            key Enter
            key Enter
            key Enter
            closed once registered
            -> Mika
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            Open
            ? Playing now
            """ },
        { "A link waits for what a parent saves just then", """
            introduce Mika
            -> Mika
            settings
            Parents' area
            Ok
            mail three green hats
            Password: three green hats
            Open
            Settings
            Share
            Copy the link
            Close
            Name: Lina
            Harder
            Save
            services wait
            Yes
            link
            services answer
            ? This child plays on this device already.
            Let's play
            -> Lina
            """ },
        { "An address that is taken leads to its account, also when a blank was copied with it", """
            introduce Mika
            on Phone
            New to Rovlex? Sign up!
            Let's play!
            English (US)
            School grade 2
            Beginner
            Name: Lina
            Continue
            Email:  Mika@example.com
            [x] I agree
            Continue
            ? This email is already in use.
            GoToLogin
            Log in with e-mail
            Reset Password
            Ok
            mail three green hats
            Password: three green hats
            Log in
            -> Mika
            """ },
        { "Neither an ended link nor a window closed half-way costs a family or a pupil its login or its reminders", """
            introduce with reminders Mika
            -> Mika
            planned ChildReminders ParentInsights
            ended link
            ? It worked once or for ten minutes.
            Ok
            -> Mika
            planned ChildReminders ParentInsights
            ended link
            closed before the answer
            -> Mika
            planned ChildReminders ParentInsights
            on Phone
            Log in with my school
            Clever
            school Mia
            School grade 3
            Name: Mia
            Continue
            Close
            ended link
            ? It worked once or for ten minutes.
            Ok
            Close
            -> Mia
            ended link
            closed before the answer
            Close
            -> Mia
            """ },
        { "A wrong password leaves a new family its child, which has no address yet", """
            introduce Mika
            on Phone
            New to Rovlex? Sign up!
            Let's play!
            English (US)
            School grade 2
            Beginner
            Name: Lina
            Continue
            Email: Mika@example.com
            [x] I agree
            Continue
            GoToLogin
            Log in with e-mail
            Password: wrong
            Log in
            ? The e-mail address or the password is wrong.
            Log in
            closed before the answer
            Email: Mika@example.com
            [x] I agree
            Continue
            GoToLogin
            Log in with e-mail
            Password: wrong
            Log in
            ? The e-mail address or the password is wrong.
            Back
            Log in with e-mail
            no password
            Back
            Back
            Email: lina@example.com
            Continue
            Start the game
            -> Lina
            ended link
            ? It worked once or for ten minutes.
            Ok
            -> Lina
            """ },
        { "A school signs its pupils in when they ask for it; what nobody asked for says whose account it is", """
            Log in with my school
            Clever
            school Mia
            School grade 3
            blank name
            Continue
            Close
            -> Anonymous
            on Phone
            Log in with my school
            Clever
            later
            school Noah
            ? Is this you?
            key Escape
            ? New to Rovlex? Sign up!
            """ },
        { "Services that are gone for a while keep nobody from coming in", """
            New to Rovlex? Sign up!
            Let's play!
            English (US)
            School grade 2
            Beginner
            Name: Mika
            services end
            Continue
            ? Please check your connection
            services return
            Retry
            Email: mika@example.com
            [x] I agree
            Continue
            Start the game
            -> Mika
            """ },
    };

    /// <summary>
    /// Keeps two things between steps: the run now going, and the device it plays on. Steps that
    /// restart the game replace the run, and the steps after them talk to the new one.
    /// </summary>
    [Theory]
    [MemberData(nameof(Journeys))]
    public void EveryRoadEndsWell(string journey, string script)
    {
        // The title is there to name the case in the test results; the script alone decides what
        // happens.
        _ = journey;
        GameRun? run = Start();
        string? device = null;
        try
        {
            foreach (var line in script.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            {
                // Group 1 is the step word and group 2 the rest after one blank. The longer word
                // has to stand before the shorter: with "introduce" first, "introduce with
                // reminders Mika" would introduce a child called "with reminders Mika". A line
                // that doesn't match leaves group 1 empty and so falls to the default case.
                var step = Regex.Match(line, "^(blank name|no password|introduce with reminders|introduce|planned|->|[?]|mail|page|letter|school|services end|services return|services wait|services answer|settings|later|key|turn away|gone elsewhere|start again|closed before the answer|closed once registered|on|ended link|link|nothing of)(?: (.*))?$");
                switch (step.Groups[1].Value)
                {
                    case "introduce":
                        run!.Introduce(step.Groups[2].Value);
                        break;
                    case "introduce with reminders":
                        run!.IntroduceUntilReminders(step.Groups[2].Value);
                        // Ticking both boxes is what makes "planned ChildReminders ParentInsights"
                        // true afterwards. An [x] line presses the box rather than setting it: the
                        // same line about reminding the child, pressed later under Notifications,
                        // takes ChildReminders away again.
                        run.Follow("""
                            [x] Tell me what my child learned
                            [x] Remind my child to play
                            Start the game
                            """);
                        break;
                    case "blank name":
                        new Reader(run!).Do("Name:  ");
                        break;
                    case "no password":
                        // What was typed before the parent went back opens nothing.
                        run!.Until(() => FindFirst<EmailPasswordLoginView>() is { PasswordInputField.Text: "" }, line);
                        Assert.False(FindFirst<EmailPasswordLoginView>()!.LogInButton.Interactable);
                        break;
                    case "turn away":
                        // The window loses the focus while the run goes on. The journey with
                        // another family's link expects four ChildReminders to be planned after
                        // it, and nothing else.
                        run!.Host.Loop.SetFocus(false);
                        break;
                    case "planned":
                        // Channel names are sorted and repeats are kept, so the order of planning
                        // doesn't matter but the number does. "planned" with nothing after it
                        // demands that no reminder is pending. This compares at once instead of
                        // waiting, so the step before has to have brought the game to rest.
                        Assert.Equal(step.Groups[2].Value, string.Join(' ', Notifications.Pending.Select(reminder => reminder.Channel).Order()));
                        break;
                    case "->":
                        // Play alone isn't enough, because another child of the family may be the
                        // one playing; the name has to match in full. After "services answer" or a
                        // link this wait also covers the login and the loading.
                        run!.Until(() => GameRun.IsPlaying && GameRun.Game.Profile.ProfileName == step.Groups[2].Value, line);
                        // Whatever the way in, nobody collects anything once a child plays.
                        Assert.False(ParentSection.Collection.Enabled || MobileAttribution.Service.Enabled);
                        _children.Add(GameRun.Game.Profile.ProfileGuid!);
                        break;
                    case "?":
                        new Reader(run).See(step.Groups[2].Value);
                        break;
                    case "mail":
                        SetPasswordByMail(step.Groups[2].Value);
                        break;
                    case "page":
                        run!.Until(() => _opened != null, line);
                        Assert.Contains(step.Groups[2].Value, Browse(new(HttpMethod.Get, _opened)));
                        _opened = null;
                        break;
                    case "letter":
                        // The report needs an error to point to, so one is logged first and its
                        // number awaited before the letter is opened. The pattern is the
                        // percent-encoded form of a new line and then Reports ["..."] with one
                        // number of 32 hexadecimal digits, so a list of none or of two would fail.
                        Log.Error("A hat is missing");
                        run!.Until(() => SentryWrapper.SentryIds.Count > 0, "the report's number");
                        run.Follow("Ask us");
                        run.Until(() => _opened != null, line);
                        Assert.Matches("%0AReports%20%5B%22[0-9a-f]{32}%22%5D", _opened!.AbsoluteUri);
                        _opened = null;
                        break;
                    case "school":
                        run!.Until(() => _opened != null, line);
                        // Picks the link whose text begins with the pupil's name. Inside HTML an
                        // ampersand in an address is written as &amp;, so "a=1&amp;b=2" has to be
                        // decoded to "a=1&b=2" before the app can read it as the link that ends
                        // the school's login.
                        var person = Regex.Match(Browse(new(HttpMethod.Get, _opened)), $"href=\"([^\"]+)\">{step.Groups[2].Value}");
                        AppLinks.Feed(System.Net.WebUtility.HtmlDecode(person.Groups[1].Value));
                        break;
                    case "services end":
                        run!.StopServices();
                        break;
                    case "services return":
                        run!.StartServicesAgain();
                        break;
                    case "services wait" or "services answer":
                        // One case sets the switch both ways: true for "services wait", false for
                        // "services answer". The run goes on in between, so that a key or a link
                        // can arrive while an answer is still due. "services end" differs in that
                        // it stops the services.
                        run!.Host.Services!.Switches.Stalled = line == "services wait";
                        break;
                    case "later":
                        // Moves the game's clock and doesn't wait in real time. An hour is enough
                        // for the right password to work again after "That was wrong too often",
                        // and for a school login begun before it to be met with "Is this you?".
                        run!.Clock.Now += TimeSpan.FromHours(1);
                        break;
                    case "key":
                        // The frames let the screen that the step before called up settle before
                        // the key arrives. The key's name has to be one of the Key values, such as
                        // Escape or Enter, or the parsing throws.
                        run!.Frames(30);
                        run.Press(Enum.Parse<Key>(step.Groups[2].Value));
                        break;
                    case "gone elsewhere":
                        // The child is removed by a direct call to the backend, so the screens of
                        // this device have no part in it. Progress and a tag are recorded just
                        // before, which gives the device something fresh about a child that is
                        // about to be gone. A removal that fails never completes successfully, so
                        // the wait would not be met.
                        var child = GameRun.Game.Profile;
                        new GameProgressEvent(new TimePlayed()).Raise();
                        child.PlayerTag!.SetTagState(1, 1);
                        var removal = AppBackend.Instance!.RemoveUserAsync(child.ProfileGuid!, RequestBehaviourVorn.GetDefault(), default);
                        run!.Until(() => removal.IsCompletedSuccessfully, line);
                        break;
                    case "settings":
                        // At a computer the way there leads over the child's room.
                        run!.Press(Key.Escape);
                        run.Until(() => FindFirst<InventoryView>() != null, "the child's room");
                        run.Frames(40);
                        FindFirst<NavigationBar>()!.SettingsButton.onClick.Raise();
                        break;
                    case "start again" or "on":
                        // The old run has to quit before the new one starts, since both use the
                        // same folder. "on Tablet" gives the new run that name, while "start
                        // again" has no group 2 and so leads back to the first device: after "on
                        // Phone" and "on Tablet" it opens the third of the three.
                        End(ref run);
                        device = step.Groups[2] is { Success: true } other ? other.Value : null;
                        run = Start(device);
                        break;
                    case "closed before the answer" or "closed once registered":
                        // As a power cut would: nothing gets the time to tidy up.
                        run!.Until(() => line == "closed once registered"
                            ? run.Lines.SkipWhile(said => !said.Message.Contains("Attempting signup")).Any(said => said.Message.Contains("Loading account"))
                            : !AppBackend.Instance!.IsLoggedIn, line);
                        run.Dispose();
                        run = Start(device);
                        break;
                    case "ended link":
                        // The link is meant to meet a child at play, so play is awaited first.
                        // This step also answers the question about changing the account, whereas
                        // "link" only hands the address over and leaves the answers to the script.
                        run!.Until(() => GameRun.IsPlaying, "play");
                        AppLinks.Feed("rovlexgame://login?deep_link_value=parent-to-child-deeplink&query_token=ended&profile_index=somebody&account_guid=other");
                        run.Follow("""
                            [x] I know where this link comes from.
                            Change
                            """);
                        break;
                    case "link":
                        // The text comes from "Copy the link" earlier in the script, often in a
                        // run that has ended since, so the clipboard has to outlast a run.
                        AppLinks.Feed(Clipboard.Text);
                        break;
                    case "nothing of":
                        // The run quits first so that what it writes on leaving is searched too.
                        // The name in the step is looked for along with the ids of all children
                        // that played: "nothing of Lina" also covers Mika's id. Path and content
                        // are joined, so a file that merely carries an id in its name fails as
                        // well.
                        End(ref run);
                        foreach (var trace in _children.Append(step.Groups[2].Value))
                            Assert.DoesNotContain(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories), file => (file + File.ReadAllText(file)).Contains(trace));
                        run = Start();
                        break;
                    default:
                        // Labels to press, boxes to tick, fields such as "Name: Lina" and choices
                        // such as "Grade > 4" go to the game as they stand.
                        run!.Follow(line);
                        break;
                }
            }
        }
        finally
        {
            // After a failed step this closes the run without quitting it, which must happen
            // before Dispose deletes the folder.
            run?.Dispose();
        }
    }

    /// <summary>The login would end behind the first screens, and whoever signs up there would get a child in that family.</summary>
    [Fact]
    public void NobodyLeavesWhileAppleSignsIn()
    {
        // The answer to the Apple login is held back while Escape and Enter are pressed. If either
        // key had led away from the first screen, its message and the button for the e-mail login
        // would not be found there afterwards.
        using var run = Start();
        var apple = new AnswerTests.ScriptedApple();
        AppleAuthPlatform.CreateManager = () => apple;
        // The identity in the next step is made by the run's own services, so they have to be up
        // first. Nobody has signed up as "ada", and that decides which message comes at the end.
        run.Until(() => run.Host.Services != null, "the services");
        apple.Next = new AppleIdCredential("ada", Encoding.UTF8.GetBytes(run.Host.Services!.MakeAppleIdentity("ada")), "code"u8.ToArray());
        new Reader(run).See("Sign in with Apple");
        // Stalling comes before the button is pressed; otherwise the login could be over before
        // the keys arrive, and the test would show nothing.
        run.Host.Services.Switches.Stalled = true;
        run.Follow("Sign in with Apple");
        run.Press(Key.Escape);
        run.Press(Key.Enter);
        run.Host.Services.Switches.Stalled = false;
        run.Accept("Nobody has signed up with this Apple account.");
        run.Follow("Log in with e-mail");
    }

    /// <summary>The form stays until the child is there, and a second login would take away what the first one loads.</summary>
    [Fact]
    public void WhoGoesOnPressingEnterLogsInOnce()
    {
        using var run = Start();
        run.Introduce("Mika");
        run.Until(() => GameRun.IsPlaying, "play");
        // Sets the password straight through the backend, without mail or the parents' area. It
        // has to be saved before the sign-out, because the login that follows relies on it.
        var password = AppBackend.Instance!.AccountUpdateAsync(new() { Password = "three green hats" }, RequestBehaviourVorn.GetDefault(), default);
        run.Until(() => password.IsCompletedSuccessfully, "a password");
        new StartNewSessionEvent(SessionActionType.SignOut, null).Raise();
        // Introduce signs Mika up with a capital letter in the address, as the journey with the
        // tablet shows, and the small one here has to find the same account.
        run.Follow("""
            Log in with e-mail
            Email: mika@example.com
            Password: three green hats
            Log in
            """);
        // The condition acts as well as asks: each time it is checked with the form still open,
        // Enter is pressed again. Presses therefore go on through the whole login and stop by
        // themselves when the form is gone.
        run.Until(() =>
        {
            if (FindFirst<EmailPasswordLoginView>() != null)
                run.Press(Key.Enter);
            return GameRun.IsPlaying;
        }, "play after the login");
    }

    /// <summary>
    /// Quits in the regular way and then disposes. Setting the caller's variable to null keeps the
    /// finally block from disposing of the same run again if the next start throws.
    /// </summary>
    private static void End(ref GameRun? run)
    {
        run!.Quit();
        run.Dispose();
        run = null;
    }

    /// <summary>
    /// Does what a parent does with the mail: takes the link apart and sends its token together
    /// with the new password. Max compares file names as text, so the newest mail is found only as
    /// long as the names sort by time. A link that ends in ?token=abc gives the address before the
    /// question mark and the token abc.
    /// </summary>
    private void SetPasswordByMail(string password)
    {
        var mail = Directory.GetFiles(Path.Combine(_folder, "services", "outbox"), "*.txt").Max()!;
        var link = Regex.Match(File.ReadAllText(mail), @"(http\S+)\?token=(\S+)");
        var form = new FormUrlEncodedContent([new("token", link.Groups[2].Value), new("password", password)]);
        Assert.Contains("Your password is saved", Browse(new(HttpMethod.Post, link.Groups[1].Value) { Content = form }));
    }

    /// <summary>
    /// Returns the body whatever the status is, so an error page shows up as a text that the
    /// caller's check doesn't find. The request is disposed of here, and callers must not use it
    /// again.
    /// </summary>
    private string Browse(HttpRequestMessage request)
    {
        using (request)
        using (var answer = _web.Send(request))
        using (var reader = new StreamReader(answer.Content.ReadAsStream()))
            return reader.ReadToEnd();
    }

    /// <summary>
    /// Gives every run of a test the same folder, with settings that skip the character selection
    /// and the introduction to the game. The device's name goes in as the player; null is the first
    /// device.
    /// </summary>
    private GameRun Start(string? device = null) => new(
        _folder, GameRun.WithSettings(_folder, "PlayTest", "type: PlayTestConfig\nEnabled: true\nSkipCharacterSelectionScreen: true\nSkipAllFtue: true\n"), player: device);
}
