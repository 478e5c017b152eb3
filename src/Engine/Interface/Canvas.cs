using System.Numerics;

namespace Vorn.Engine;

public enum CanvasKind
{
    /// <summary>Over everything; the plane's unit is a pixel, with the origin in the lower left corner.</summary>
    Screen,
    /// <summary>Placed and scaled in the world like any object.</summary>
    World,
}

public enum CanvasScaling
{
    /// <summary>At least 1280 x 720 units, more in the direction in which the window is longer.</summary>
    Stage,
    /// <summary>As the stage, but 720 x 1280 when the window is taller than wide.</summary>
    Page,
    /// <summary>Units keep their size on the desk whatever the window.</summary>
    Physical,
}

/// <summary>The root of a piece of interface. Higher orders lie above and take the pointer first.</summary>
[Needs(typeof(UiRect))]
public sealed class Canvas : Component
{
    public static readonly Vector2 Stage = new(1280, 720);

    private int _order;

    [Authored] public CanvasKind Kind { get; private set; }
    [Authored] public CanvasScaling Scaling { get; set; }

    [Authored]
    public int SortOrder
    {
        get => _order;
        set
        {
            _order = value;
            if (IsRunning)
                InterfaceSystem.Current.Resort();
        }
    }

    /// <summary>Pixels for one unit, while it lies on the screen.</summary>
    public float Scale { get; private set; } = 1;

    public UiRect Rect => Get<UiRect>()!;

    /// <summary>Drawn and asked on its own; a canvas inside another one belongs to that.</summary>
    internal bool IsRoot => Transform.Parent?.Entity.GetInParents<Canvas>() == null;

    public static Canvas Create(string name, int order = 0, CanvasKind kind = CanvasKind.Screen, Transform? parent = null)
    {
        var entity = new Entity(name, parent);
        entity.SetActive(false);
        var canvas = entity.Add<Canvas>();
        (canvas.Kind, canvas.SortOrder) = (kind, order);
        entity.SetActive(true);
        return canvas;
    }

    protected internal override void OnEnabled()
    {
        if (!IsRoot)
            return;
        Fit();
        InterfaceSystem.Current.Add(this);
        Screen.Resized += Fit;
    }

    protected internal override void OnDisabled()
    {
        InterfaceSystem.Current.Remove(this);
        Screen.Resized -= Fit;
    }

    /// <summary>Lays a screen canvas over the whole window.</summary>
    internal void Fit()
    {
        if (Kind == CanvasKind.World || !IsRoot)
            return;
        var window = Screen.Size;
        var stage = Scaling == CanvasScaling.Page && window.Y > window.X ? new Vector2(Stage.Y, Stage.X) : Stage;
        Scale = Scaling == CanvasScaling.Physical ? Window.Scale : MathF.Min(window.X / stage.X, window.Y / stage.Y);
        var rect = Rect;
        rect.Pivot = new(0.5f);
        rect.Size = window / Scale;
        Transform.Position = new(window / 2, 0);
        Transform.LocalScale = new(Scale, Scale, 1);
    }
}

/// <summary>Fades a subtree, switches it off or lets the pointer through. All three combine down the tree.</summary>
public sealed class CanvasGroup : Component
{
    private float _alpha = 1;

    /// <summary>Kept between 0 and 1; at 0 the subtree still takes the pointer.</summary>
    [Authored] public float Alpha { get => _alpha; set => _alpha = Math.Clamp(value, 0, 1); }
    [Authored] public bool Interactable { get; set; } = true;
    [Authored] public bool BlocksPointer { get; set; } = true;
    /// <summary>Arrow keys and gamepad can reach what is inside.</summary>
    [Authored] public bool TakesFocus { get; set; } = true;
}
