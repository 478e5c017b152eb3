/*
 * Turns simple gestures into device events and runs the frames that let the controls notice them.
 * The frame action comes from the test, usually one step of its TestLoop, and is called after each
 * stage of a gesture.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

/// <summary>A player in a test: points, presses and types like anybody at the window.</summary>
internal sealed class Hand(Action frame)
{
    public void Press(Graphic element) => Press(Center(element.Rect));

    /// <summary>
    /// Press and release get a frame each, so controls pass through their pressed state.
    /// </summary>
    public void Press(Vector2 place)
    {
        Input.Devices.MoveMouseTo(place);
        Input.Devices.Set(MouseButton.Left, true);
        frame();
        Input.Devices.Set(MouseButton.Left, false);
        frame();
    }

    public void Drag(Vector2 from, Vector2 to)
    {
        Input.Devices.MoveMouseTo(from);
        Input.Devices.Set(MouseButton.Left, true);
        frame();
        // The button is still down here; moving and releasing in the same frame would leave no
        // frame of dragging.
        Input.Devices.MoveMouseTo(to);
        frame();
        Input.Devices.Set(MouseButton.Left, false);
        frame();
    }

    public void Tap(params Key[] keys)
    {
        foreach (var key in keys)
        {
            // Both events come before the frame, as Input keeps a short tap visible for one frame.
            // Each key gets its own, so their order counts.
            Input.Devices.Set(key, true);
            Input.Devices.Set(key, false);
            frame();
        }
    }

    public void Type(string text)
    {
        Input.Devices.Type(text);
        frame();
    }

    /// <summary>
    /// World and screen places agree on screen canvases; an element on a world canvas has to go
    /// through the camera.
    /// </summary>
    public static Vector2 Center(UiRect rect) => new(rect.WorldCenter.X, rect.WorldCenter.Y);

    public static T Make<T>(Transform parent, string name, Vector2 position, Vector2 size) where T : Component, new()
    {
        var entity = new Entity(name, parent);
        // The rectangle comes first and has its size before the control is added to it.
        var rect = entity.Add<UiRect>();
        (rect.Size, rect.Position) = (size, position);
        return entity.Add<T>();
    }
}
