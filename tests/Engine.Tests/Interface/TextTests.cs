/*
 * Checks how rich text is read, laid out and packed into the atlas. Labels are measured without
 * running a frame: reading Laid, TextSize or LetterArea after a change already gives the new
 * layout. Letter places count from the middle of the label.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class TextTests
{
    /// <summary>
    /// Only known marks disappear, even unclosed ones or ones closed with a value; other words in
    /// angle brackets stay as written. A br and a Windows line end both become a single line feed.
    /// </summary>
    [Theory]
    [InlineData("Hello <b>you</b>!", "Hello you!")]
    [InlineData("<color=yellow>a</color=yellow>b<color=\"#ff0000\">c</color>", "abc")]
    [InlineData("1 < 2 <and> 3 > 2", "1 < 2 <and> 3 > 2")]
    [InlineData("a<br>b\r\nc<size=122>d<voffset=-14>e</size>f", "a\nb\ncdef")]
    [InlineData("<b>open <nothing>", "open <nothing>")]
    public void MarksLeaveTheWords(string text, string words) => Assert.Equal(words, RichText.Strip(text));

    [Fact]
    public void NamesShowLiterallyAndLinksCanBeFound()
    {
        using var test = new TestLoop();
        var canvas = Canvas.Create("Canvas");
        var label = Hand.Make<Label>(canvas.Transform, "Label", default, new(600, 100));
        // Escape keeps the marks in the name from acting, so they are laid out as letters and
        // count in the indexes below.
        label.Text = RichText.Escape("<b>Mika</b> & co") + ", see <link=\"terms\">the <b>terms</b></link> now";
        label.Align = "top left";
        Assert.Equal("<b>Mika</b> & co, see the terms now", string.Concat(label.Laid.Letters.Select(letter => letter.Rune)));

        // Letter 27 is the e of terms, inside the bold part that is nested in the link; letter 2
        // belongs to the name. Adding (640, 360) turns places in the label into places on the
        // screen.
        Assert.Equal("terms", label.LinkAt(new Vector2(640, 360) + label.LetterArea(27).Center));
        Assert.Null(label.LinkAt(new Vector2(640, 360) + label.LetterArea(2).Center));
        Assert.Equal(-300, label.LetterArea(0).X, 0.01f);
    }

    [Fact]
    public void LongTextsWrapShrinkOrEndInDots()
    {
        using var test = new TestLoop();
        var canvas = Canvas.Create("Canvas");
        var label = Hand.Make<Label>(canvas.Transform, "Label", default, new(200, 34));
        label.Text = "A name that is far too long";
        Assert.Equal(2, label.Laid.LineCount);
        // The one pixel over the width of 200 allows for rounding.
        Assert.All(label.Laid.Letters, letter => Assert.InRange(letter.Left + letter.Width, 0, 201));

        label.Overflow = TextOverflow.Cut;
        Assert.Equal(1, label.Laid.LineCount);
        // The dots have to fit as well, so letters make way for them within the 200.
        Assert.Equal('…', label.Laid.Letters[^1].Rune.Value);
        Assert.True(label.TextSize.X <= 200.5f);

        (label.Overflow, label.Text, label.Size) = (TextOverflow.Shrink, "Two words here", "title");
        Assert.InRange(label.Laid.Letters[0].Size, 22, 28);
        // A word wider than its line is broken rather than lost.
        (label.Overflow, label.Text) = (TextOverflow.Show, "Donaudampfschifffahrtsgesellschaft");
        Assert.True(label.Laid.LineCount > 1);
    }

    [Fact]
    public void WhatAFineScreenShowsAtOnceAllHasItsPlace()
    {
        // 40 icons of 60 by 60 need 144000 pixels, but 256 by 256 has 65536, so the atlas has to
        // grow while recording.
        var atlas = new Atlas(256);
        var icons = Enumerable.Range(0, 40).Select(_ => new SvgPicture("<svg viewBox=\"0 0 8 8\"><rect width=\"8\" height=\"8\"/></svg>")).ToList();
        var spots = new List<AtlasSpot>();
        atlas.Record(icons, shown =>
        {
            // Recording may run this again after the atlas has changed; spots from an earlier run
            // would no longer be valid.
            spots.Clear();
            spots.AddRange(shown.Select(icon => atlas.Picture(icon, 60, 60)));
        });
        // The pictures look alike but are separate objects, so each is expected to have a place of
        // its own.
        Assert.Equal(icons.Count, spots.Select(spot => (spot.X, spot.Y)).Distinct().Count());
        Assert.All(spots, spot => Assert.True(spot.X + spot.Width <= atlas.Size && spot.Y + spot.Height <= atlas.Size));
    }
}
