/*
 * Tests single widgets on a bare canvas: date and year pickers, step bars, password fields,
 * movements, delayed signs, playing letters and links. Make puts a component of a fixed size on
 * the shared canvas, and PopupTemplates.Fill gives it the fields that a template would otherwise
 * bring. The tests then change values or let frames pass and compare what was told or drawn.
 * Filling has to come before the widget starts to use those fields, which is why some are made
 * asleep or switched off first.
 */
using Vorn.Engine.Tests;

namespace Vorn.Core.Tests;

public class WidgetTests : GameTest
{
    private readonly Transform _canvas;

    public WidgetTests() => _canvas = Canvas.Create("Canvas").Transform;

    [Fact]
    public void DatesArePickedOnlyWhenTheyExist()
    {
        Loop.Clock = new DeviceClock();
        var picker = new Entity("Picker").Add<DatePickerView>();
        Dropdown year = Make<Dropdown>("Year"), month = Make<Dropdown>("Month"), day = Make<Dropdown>("Day");
        PopupTemplates.Fill(picker, "_yearDropdown", year);
        PopupTemplates.Fill(picker, "_monthDropdown", month);
        PopupTemplates.Fill(picker, "_dayDropdown", day);
        var told = new List<string>();
        picker.OnDateSelected += date => told.Add($"{date:yyyy-MM-dd}");
        picker.OnInvalidDateSelected += () => told.Add("-");
        Frames();
        // Option 0 means nothing chosen, so 29 is both the index and the day. Day alone, then day
        // and month, then 29 February 2023 are told as invalid; 2024 is a leap year and gives a
        // date, and going back to option 0 is invalid again.
        day.Value = 29;
        month.Value = 2;
        year.Value = year.Options.IndexOf("2023");
        year.Value = year.Options.IndexOf("2024");
        year.Value = 0;
        Assert.Equal(["-", "-", "-", "2024-02-29", "-"], told);

        var years = new Entity("Years").Add<YearPickerWidget>();
        PopupTemplates.Fill(years, "_yearDropdown", year);
        years.Initialize();
        // The years from 2022 down to 1876 are 147, and option 0 makes 148. Initialize replaces
        // the options that the date picker had put into the same dropdown.
        Assert.Equal((148, "2022", "1876"), (year.Options.Count, year.Options[1], year.Options[^1]));
    }

    [Fact]
    public void StepsAndPasswordsFollowTheirButtons()
    {
        var bar = Make<SteppedProgressBar>("Bar");
        Sprite full = new(new SvgPicture("<svg viewBox=\"0 0 8 8\"/>")), hollow = new(new SvgPicture("<svg viewBox=\"0 0 8 8\"/>"));
        PopupTemplates.Fill(bar, "_filledSprite", full);
        PopupTemplates.Fill(bar, "_unfilledSprite", hollow);
        bar.SetTotal(5);
        // Lowering the total takes steps away again, so three images must remain. The listeners
        // are added after this, to the steps that are left.
        bar.SetTotal(3);
        var reached = 0;
        foreach (var step in bar.GetAllInChildren<SteppedProgressBarStep>())
            step.OnActivated.Add(() => reached++);
        bar.SetValue(2);
        bar.SetValue(9);
        bar.SetValue(2);
        Assert.Equal([full, full, hollow], bar.GetAllInChildren<Image>().Select(image => image.Sprite));
        // The two activations match the two filled steps: 9 lies beyond the three steps and brings
        // no third, and setting 2 again brings no more.
        Assert.Equal(2, reached);

        var field = Make<TextField>("Password");
        field.Kind = TextKind.Password;
        var eye = Make<VornButton>("Eye");
        var switcher = Entity.CreateAsleep("Switcher").Add<InputFieldContentTypeSwitcher>();
        PopupTemplates.Fill(switcher, "_button", eye);
        PopupTemplates.Fill(switcher, "_inputField", field);
        PopupTemplates.Fill(switcher, "_contentTypes", new List<ContentTypeSprite> { new() { ContentType = TextKind.Password }, new() { ContentType = TextKind.Standard } });
        // The button, field and list are filled in beforehand, so the copy made here starts with
        // them in place.
        Instantiate(switcher);
        eye.Press();
        Assert.Equal(TextKind.Standard, field.Kind);
        Frames();
        // The second press steps past the end of the two-entry list and comes round to Password.
        eye.Press();
        Assert.Equal(TextKind.Password, field.Kind);
    }

    [Fact]
    public void MovementsEndWhereTheyShould()
    {
        var curve = Curve.Linear((0, 0), (0.1f, 1));
        var position = Make<PositionBehaviour>("Position");
        var pulse = Make<PulseBehaviour>("Pulse");
        var rotate = Make<RotateBehaviour>("Rotate");
        foreach (var behaviour in (Component[])[position, pulse, rotate])
            PopupTemplates.Fill(behaviour, "_curve", curve);
        pulse.SetLoopState(false);
        position.StartPositionAnimation();
        pulse.StartPulse();
        rotate.StartRotation();
        Frames(3);
        Assert.True(position.Transform.LocalPosition.X > 1 && pulse.Transform.LocalScale.X < 1);
        // Switching the pulse off in mid-movement must put its scale back, or it would stay
        // shrunken.
        pulse.Entity.SetActive(false);
        Assert.Equal(Vector3.One, pulse.Transform.LocalScale);
        pulse.Entity.SetActive(true);
        pulse.DoOrContinuePulse();
        Frames(20);
        Assert.Equal(0, position.Transform.LocalPosition.X);
        Assert.Equal(45, rotate.Transform.LocalAngles.Z, 0.01f);
        // The position has come back to 0 by now, but the pulse still moves although looping is
        // off, because DoOrContinuePulse keeps it going.
        Assert.NotEqual(Vector3.One, pulse.Transform.LocalScale);
    }

    /// <summary>Each wait is short, though they follow upon each other.</summary>
    [Fact]
    public void NobodyIsToldOfShortWaits()
    {
        var sign = new Entity("Sign").Add<AppearLater>();
        var group = sign.Get<CanvasGroup>()!;
        // The four waits make 20 frames, twice the 10 that bring the sign up below. It stays
        // hidden because switching it off starts the wait again.
        for (var wait = 0; wait < 4; wait++)
        {
            sign.Entity.SetActive(true);
            Frames(5, seconds: 1);
            Assert.Equal(0, group.Alpha);
            sign.Entity.SetActive(false);
        }
        sign.Entity.SetActive(true);
        Frames(10, seconds: 1);
        Assert.Equal(1, group.Alpha);
    }

    [Fact]
    public void LettersPlayInTurnAndStandStillInTheEnd()
    {
        var title = Make<Label>("Title");
        title.Text = "A b";
        RichTextUtilities.SetCharOffset(title, 0);
        Assert.Equal(default, title.Play);
        var letters = Make<HoppingLetters>("Title 2");
        var hopping = letters.Get<Label>()!;
        // Switched off while the curve and text are set, so that the letters start to play with
        // both of them.
        letters.Entity.SetActive(false);
        PopupTemplates.Fill(letters, "_hops", Curve.Linear((0, 4), (0.5f, 4)));
        hopping.Text = "A b";
        letters.Entity.SetActive(true);
        Frames(10);
        Assert.Equal(4, hopping.Play.Zigzag);
        // Repeats are dropped below, leaving only the changes. In "A b" the glint goes from letter
        // 0 to letter 2, passing over the space at 1, with a pause before, between and after.
        List<int?> glints = [];
        for (var i = 0; i < 60; i++)
        {
            Frames();
            glints.Add(hopping.Play.FadedLetter);
        }
        // The space between them has nothing to show.
        Assert.Equal([null, 0, null, 2, null], glints.Where((glint, i) => i == 0 || glint != glints[i - 1]));
        Assert.Equal(default, hopping.Play);
    }

    [Fact]
    public void LinksOpenInTheBrowserOrReachTheirListener()
    {
        var opened = new List<string>();
        var before = Browser.Opener;
        Browser.Opener = address => opened.Add(address.AbsoluteUri);
        var label = Make<Label>("Text");
        label.Align = "left";
        label.Text = new LinkData { DisplayName = "Terms", Link = "https://example.org/a" }.GetAsRichTextLink() + " <link=more>more</link>";
        var links = label.Entity.Add<RichTextLinkHelper>();
        links.OnNonUrlLinkClicked!.Add(opened.Add);
        Frames();
        var hand = new Hand(() => Frames());
        // The text reads "Terms more": letter 1 lies in the first link, 7 in the second, and 5 is
        // the space between them, which opens nothing. Hence two entries from three presses.
        foreach (var letter in (int[])[1, 7, 5])
            hand.Press(Hand.Center(label.Rect) + label.LetterArea(letter).Center);
        // The opener is shared by the whole process, so it is put back before the assertions,
        // where a failure would leave the method early.
        Browser.Opener = before;
        Assert.Equal(2, opened.Count);
        Assert.StartsWith("https://example.org/a?utm_source=", opened[0]);
        Assert.Equal("more", opened[1]);
    }

    private T Make<T>(string name) where T : Component, new() => Hand.Make<T>(_canvas, name, default, new(300, 64));
}
