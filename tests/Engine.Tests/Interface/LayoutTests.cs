/*
 * Checks where elements end up: on their anchors, inside layout groups and in copies of templates.
 * Expected places are worked out by hand from a window of 1280 by 720, with y counted upwards from
 * the lower edge. Elements come from Hand.Make or are built directly, and their rectangles are
 * read either at once or after a frame.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public class LayoutTests
{
    [Theory]
    [InlineData("top left", 28, 28, 78, 667)]
    [InlineData("bottom right", 28, 44, 1202, 69)]
    [InlineData("center", 0, -20, 640, 340)]
    [InlineData("stretch top", 100, 10, 640, 685)]
    public void ElementsHangOnTheirAnchors(string anchor, float insetX, float insetY, float x, float y)
    {
        using var test = new TestLoop();
        Screen.SetSize(1280, 720);
        var canvas = Canvas.Create("Canvas");
        var rect = new Entity("Piece", canvas.Transform).Add<UiRect>();
        rect.Size = new(100, 50);
        rect.Inset = new(insetX, insetY);
        // Insets count from the named edges to the element's own edge. For top left that is x = 28
        // + 50 = 78 and y = 720 - 28 - 25 = 667.
        rect.Anchor = anchor;
        Assert.Equal(new Vector2(x, y), Hand.Center(rect));
        // Stretched, the inset is taken off on both sides: 1280 - 2 * 100 = 1080. The Size of 100
        // no longer matters for the width.
        Assert.Equal(anchor.Contains("stretch") ? 1080 : 100, rect.Width);

        // A window of another shape: units grow with its shorter side, corners stay with their edges.
        Screen.SetSize(2560, 720 * 3);
        Assert.Equal((2, 1080), (canvas.Scale, canvas.Rect.Height));
        // The canvas is now 1280 by 1080 units at scale 2. The 360 units of extra height move top
        // elements fully, centered ones by half and bottom ones not at all; times 2 gives pixels.
        var fromTop = anchor.Contains("top") ? 360 : anchor.Contains("bottom") ? 0 : 180;
        Assert.Equal(new Vector2(x, y + fromTop) * 2, Hand.Center(rect));
        // CopiesOfTemplatesKeepTheirPlaces counts on a width of 1280 without setting it.
        Screen.SetSize(1280, 720);
    }

    [Fact]
    public void GroupsPlaceTheirElementsAtOnceAndAgainWhenTextsChange()
    {
        using var test = new TestLoop();
        var canvas = Canvas.Create("Canvas");
        var column = Hand.Make<LayoutGroup>(canvas.Transform, "Column", default, new(300, 10));
        (column.Flow, column.Spacing, column.Padding, column.Fill) = (LayoutFlow.Column, 10, new(20), true);
        // The width stays at 300 while the height follows the content.
        column.Entity.Add<FitContent>().Width = false;
        var text = Hand.Make<Label>(column.Transform, "Text", default, new(10));
        text.Entity.Add<FitContent>().Width = false;
        text.Text = "One line";
        var row = Hand.Make<LayoutGroup>(column.Transform, "Row", default, new(10, 60));
        var left = Hand.Make<Image>(row.Transform, "Left", default, new(50, 60));
        var right = Hand.Make<Image>(row.Transform, "Right", default, new(50, 60));
        right.Entity.Add<LayoutItem>().Grow = 1;

        // Rebuild places everything immediately; after later changes a frame does it.
        column.Rebuild();
        var own = column.Get<UiRect>()!;
        // Padding, one line of text, spacing, the row and padding again.
        Assert.Equal(20 + 26 + 10 + 60 + 20, own.Height, 0.1f);
        // Padding leaves 300 - 2 * 20 = 260 for each child. In the row the left image keeps 50 and
        // the growing one gets the remaining 210.
        Assert.Equal((260, 210), (text.Rect.Width, right.Rect.Width));
        Assert.True(text.Rect.WorldCenter.Y > left.Rect.WorldCenter.Y);

        text.Text = "A text that is too long for one line and goes on below";
        test.Frames();
        Assert.True(text.Laid.LineCount > 1);
        // All but the text is fixed: 20 + 10 + 60 + 20 = 110.
        Assert.Equal(text.TextSize.Y + 110, own.Height, 0.1f);

        // Switched off, the group leaves what it placed alone.
        row.Enabled = false;
        right.Transform.LocalPosition += new Vector3(0, 500, 0);
        var place = right.Transform.LocalPosition;
        left.Entity.SetActive(false);
        test.Frames();
        Assert.Equal(place, right.Transform.LocalPosition);
        row.Enabled = true;
        test.Frames();
        // The left image is inactive and takes no room any more, so the right one gets the full
        // 260.
        Assert.Equal(260, right.Rect.Width);
    }

    [Fact]
    public void CopiesOfTemplatesKeepTheirPlaces()
    {
        using var test = new TestLoop();
        var template = Entity.CreateAsleep("Popup");
        template.Add<Canvas>();
        var panel = Entity.CreateAsleep("Panel", template.Transform).Add<UiRect>();
        panel.Anchor = "bottom right";
        panel.Inset = new(10, 20);

        var copy = Life.Instantiate(template).Transform.Find("Panel")!.Entity.Get<UiRect>()!;
        // No size was set, so the default of 100 by 100 applies: 10 + 50 from the right edge, 20 +
        // 50 from the lower one.
        Assert.Equal(new Vector2(1280 - 60, 70), Hand.Center(copy));
        Assert.Equal(new Vector2(-10, 20), copy.Position);
    }
}
