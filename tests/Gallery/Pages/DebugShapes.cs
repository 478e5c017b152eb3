/*
 * Draws a set of debug shapes around a block to show what DebugDraw offers. Open turns on the
 * shared switch DebugDraw.Enabled and Close turns it off, so that it does not stay on after the
 * page. In between, Drawer issues its shapes anew each frame, some placed from the block's
 * position and some at fixed points.
 */
using Vorn.Core;

namespace Vorn.Gallery.Pages;

/// <summary>What developers draw into the world to see what a thing thinks.</summary>
internal sealed class DebugShapes : Page
{
    public override void Open()
    {
        Look(new(0, 0.9f, 0), distance: 6);
        Floor(10, 8);
        DebugDraw.Enabled = true;
        Show(builder => builder.Box(new(0, 0.5f, 0), new(0.8f, 1, 0.8f), 0.1f), new(-1.6f, 0, 0)).Entity.Add<Drawer>();
    }

    public override void Close() => DebugDraw.Enabled = false;

    private sealed class Drawer : Component
    {
        protected override void OnFrame()
        {
            // 30 degrees a second, so the cone and the quaternion go round once in 12 s.
            var turn = Angles.ToRotation(20, (float)Time.Now * 30, 0);
            DebugDraw.DrawBox(Transform.Position + new Vector3(0, 0.5f, 0), new(0.5f), Quaternion.Identity, Color.Yellow);
            DebugDraw.DrawText(Transform.Position + new Vector3(0, 1.4f, 0), "a box, on top of all", 2, Color.Black);
            DebugDraw.DrawWireSphere(new(0.2f, 1, 0), 0.6f, Color.Red);
            DebugDraw.DrawSphere(new(0.2f, 1, 0), 0.15f, Color.Blue);
            DebugDraw.DrawCone(new(2, 0.8f, 0), new(0.3f), turn, Color.Green);
            DebugDraw.DrawCircle(new(0, 0.05f, 1.6f), 1.2f, Color.Red, Vector3.UnitZ, 90);
            DebugDraw.DrawQuaternion(new(2, 1.9f, 0), turn, scale: 5, title: null);
            DebugDraw.DrawAxis(Transform, new(-1.2f, 1, 0), 0.7f, includeBalls: true);
        }
    }
}
