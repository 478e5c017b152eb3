namespace Vorn.Project.Pawn;

/// <summary>Draws the pawn's speeds as bars over the picture, off until the developer console switches it on, and knows what changed them.</summary>
public sealed class PawnMotorDebug : Component
{
    private const int Order = 28_000;

    private PawnMotor _motor = null!;
    private Body _rigidbody = null!;
    private Canvas? _canvas;
    private Vector3 _velocity;

    public RigidbodyTransactionDebug Transactions { get; } = new();

    public void Setup(PawnMotor motor, Body rigidbody)
    {
        (_motor, _rigidbody) = (motor, rigidbody);
        Enabled = false;
    }

    /// <summary>Names what has changed the speed since the last note.</summary>
    public void Note(string name)
    {
        Transactions.AddVelocityTransaction(name, _rigidbody.Velocity - _velocity);
        _velocity = _rigidbody.Velocity;
    }

    protected override void OnEnabled()
    {
        // Also while the motor sets this up, before it is switched off.
        if (_motor == null)
            return;
        _canvas = Canvas.Create("Speeds of the pawn", Order);
        // The pawn goes on to the next area, and so do they.
        KeepAcrossScenes(_canvas.Entity);
        var bars = new Entity("Bars", _canvas.Transform).Add<SpeedBars>();
        (bars.Rect.Anchor, bars.Rect.Size, bars.Show) = ("stretch", Vector2.Zero, Draw);
    }

    protected override void OnDisabled()
    {
        Destroy(_canvas?.Entity);
        _canvas = null;
    }

    private void Draw(Pen pen, float height)
    {
        var velocity = _rigidbody.Velocity;
        var width = MathF.Max(MathF.Round(velocity.Length() * 10), 160) + 10;
        DrawGroup(pen, "Total Velocity", velocity.Length(), width, height / 3 - 80);
        DrawGroup(pen, "XZ Velocity", velocity.Flat().Length(), width, height * 2 / 3 - 80);
        DrawGroup(pen, "Y Velocity", velocity.Y, width, height - 80);
    }

    private void DrawGroup(Pen pen, string title, float speed, float width, float top)
    {
        const float Left = 20, TextSize = 15;

        var most = _motor.CurrentMaxMoveSpeed;
        var mark = Left + most * 10 + 5;
        pen.Box(Left, top, width, 75, 6, Palette.Chip);
        Write(title, Left + 8, 13);
        pen.Box(Left + 5 + MathF.Min(0, speed * 10), top + 30, MathF.Abs(speed * 10), 25, 0, new(0, 0.6f, 0));
        pen.Box(Left + 5, top + 25, 4, 35, 0, new(0.5f, 0.5f, 0.5f));
        pen.Box(mark, top + 25, 3, 42.5f, 0, new(0.5f, 0.5f, 0.5f));
        Write($"{speed:F2}", Left + 15, 42);
        Write($"Max  {most:0.##}", mark - 27, 64);
        if (most < speed)
            Write($"+{speed - most:F2}", mark + 5, 42);

        void Write(string text, float x, float middle) => pen.Line(text, Font.Medium, TextSize, x, top + middle, Color.White);
    }

    private sealed class SpeedBars : Graphic
    {
        public Action<Pen, float> Show = null!;

        protected override void Draw(Pen pen, float width, float height) => Show(pen, height);
    }
}
