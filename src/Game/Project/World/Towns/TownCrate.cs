using Vorn.Project.Game;

namespace Vorn.Project;

/// <summary>A crate to push about. A swing bursts it, and coins fly out.</summary>
internal sealed class TownCrate : Component, IAttackable
{
    /// <summary>Below every sea bed: from here on it would fall for ever.</summary>
    private const float Lost = -20;

    private Vector3 _home;

    public bool CanBeJumpAttacked { get; set; }
    public AttackInfo.CharacterType CharacterType => AttackInfo.CharacterType.Object;

    /// <summary>Raised before it goes.</summary>
    public Hook Burst { get; } = new();

    protected override void OnCreated() => _home = Transform.Position;

    protected override void OnStep()
    {
        if (Transform.Position.Y > Lost)
            return;
        var body = Get<Body>()!;
        (body.Position, body.Velocity, body.AngularVelocity) = (_home, default, default);
    }

    public void Attack(AttackInfo attack)
    {
        if (!Get<BoxCollider>()!.Enabled)
            return;
        Burst.Raise();
        var splinters = new Entity("Splinters", Transform.Parent);
        splinters.Transform.Position = Transform.Position;
        var wood = splinters.Add<ParticleSystem>();
        (wood.Loops, wood.Duration, wood.Burst, wood.Lifetime, wood.Speed, wood.Size) = (false, 0.2f, 22, new(0.5f, 0.9f), new(2, 5), new(0.12f, 0.3f));
        (wood.Angle, wood.Radius, wood.Force) = (70, 0.4f, new(0, -12, 0));
        wood.Colors = [Color.Hex(TownColors.Wood), Color.Hex(TownColors.DarkWood), Color.Hex(0xe8b56c)];
        Get<SpawnOnDemand>()!.Trigger();
        // Its sound is still to be heard.
        (Get<MeshRenderer>()!.Enabled, Get<BoxCollider>()!.Enabled, Get<Body>()!.IsKinematic) = (false, false, true);
        Tweens.After(2, () => Destroy(Entity), this);
    }
}
