namespace Vorn.Project;

/// <summary>The bones of a goon with the bodies on them: a doll that falls like the cushion it is. The bodies sleep while it is animated.</summary>
internal sealed class GoonDoll
{
    private readonly record struct Part(Body Body, Collider Flesh, Joint? Joint);

    private readonly List<Part> _parts = [];
    private readonly Transform[] _bones;
    private readonly (Vector3 Position, Quaternion Rotation, Vector3 Scale)[] _rest;
    private readonly (Vector3 Position, Quaternion Rotation)[] _from, _to;
    private readonly Transform _hip;
    private float _scale = 1;

    public GoonDoll(Transform rig)
    {
        _bones = [.. rig.Entity.SelfAndDescendants().Select(static entity => entity.Transform).Skip(1)];
        _rest = [.. _bones.Select(static bone => (bone.LocalPosition, bone.LocalRotation, bone.LocalScale))];
        (_from, _to) = (new (Vector3, Quaternion)[_bones.Length], new (Vector3, Quaternion)[_bones.Length]);
        (_hip, Torso, Head) = (Bone("hip_C0_0_jnt"), Bone("squash_C0_0_jnt"), Bone("head_C"));
        foreach (var bone in _bones)
            if (bone.Entity.Get<Body>() is { } body)
                _parts.Add(new(body, bone.Entity.Get<Collider>()!, bone.Entity.Get<Joint>()));
        TorsoBody = Torso.Entity.Get<Body>()!;
        TotalMass = _parts.Sum(static part => part.Body.Mass);
        // Still as the template stands; the first clip would bend the limits of the joints.
        foreach (var part in _parts)
            part.Joint?.TakeRestPose();
        Switch(false);
    }

    public Transform Torso { get; }
    public Transform Head { get; }
    public Body TorsoBody { get; }
    public float TotalMass { get; }
    public IEnumerable<Body> Bodies => _parts.Select(static part => part.Body);

    /// <summary>The speed of all parts together.</summary>
    public float AverageVelocity
    {
        get
        {
            var sum = Vector3.Zero;
            foreach (var part in _parts)
                sum += part.Body.Velocity;
            return sum.Length() / _parts.Count;
        }
    }

    /// <summary>Where its highest part ends.</summary>
    public float MaxY
    {
        get
        {
            var top = float.MinValue;
            foreach (var part in _parts)
                top = MathF.Max(top, part.Flesh.Bounds.Max.Y);
            return top;
        }
    }

    public bool Owns(Body? body) => body != null && _parts.Exists(part => part.Body == body);

    public void Switch(bool on)
    {
        // Who is hit again flies on from where it lies.
        if (on && !TorsoBody.Enabled)
            Straighten();
        foreach (var (body, flesh, _) in _parts)
        {
            (body.IsKinematic, body.UsesGravity) = (!on, on);
            (body.Enabled, flesh.Enabled) = (on, on);
        }
        foreach (var part in _parts)
            if (part.Joint != null)
                part.Joint.Enabled = on;
    }

    /// <summary>As if it had never fallen.</summary>
    public void Reset()
    {
        Switch(false);
        _scale = 1;
        for (var i = 0; i < _bones.Length; i++)
            (_bones[i].LocalPosition, _bones[i].LocalRotation, _bones[i].LocalScale) = _rest[i];
    }

    public void SetVelocity(Vector3 velocity)
    {
        foreach (var part in _parts)
            (part.Body.Velocity, part.Body.AngularVelocity) = (velocity, default);
    }

    /// <summary>All rise and sink with the torso.</summary>
    public void Float()
    {
        foreach (var part in _parts)
            part.Body.Velocity = part.Body.Velocity with { Y = TorsoBody.Velocity.Y };
    }

    /// <summary>Blows it up, or lets the air out.</summary>
    public void Scale(float scale)
    {
        // The hip has no body of its own and was left behind: all would fly away from it, and back to where the goon was hit.
        var lying = _parts.ConvertAll(static part => (part.Body.Position, part.Body.Rotation));
        _hip.Position = TorsoBody.Position;
        for (var i = 0; i < lying.Count; i++)
            _parts[i].Body.Transform.Place(lying[i].Position, lying[i].Rotation);
        foreach (var bone in _bones)
            if (bone != _hip)
                bone.LocalPosition *= scale / _scale;
        _hip.LocalScale = new(scale);
        _scale = MathF.Max(scale, 0.01f);
    }

    /// <summary>Remembers how it lies, and in which pose it will begin to stand up. Its owner is set down meanwhile without moving the bones.</summary>
    public void PrepareToRise(Action setDownOwner, Action sampleClip)
    {
        // The hip has no body of its own and was left behind.
        var lying = Array.ConvertAll(_bones, bone => bone == _hip ? (Torso.Position, Torso.Rotation) : (bone.Position, bone.Rotation));
        Switch(false);
        setDownOwner();
        for (var i = 0; i < _bones.Length; i++)
            _bones[i].Place(lying[i].Position, lying[i].Rotation);
        Remember(_from);
        sampleClip();
        Remember(_to);
        Rise(0);
    }

    /// <param name="share">0 lies as it fell, 1 is the first moment of the clip.</param>
    public void Rise(float share)
    {
        for (var i = 0; i < _bones.Length; i++)
            (_bones[i].LocalPosition, _bones[i].LocalRotation) =
                (Vector3.Lerp(_from[i].Position, _to[i].Position, share), Quaternion.Slerp(_from[i].Rotation, _to[i].Rotation, share));
    }

    private void Remember((Vector3, Quaternion)[] pose)
    {
        for (var i = 0; i < _bones.Length; i++)
            pose[i] = (_bones[i].LocalPosition, _bones[i].LocalRotation);
    }

    // Clips squash and stretch; joints would tear at what they leave behind.
    private void Straighten()
    {
        for (var i = 0; i < _bones.Length; i++)
            (_bones[i].LocalScale, _bones[i].LocalPosition) = (_rest[i].Scale, _bones[i] == _hip ? _hip.LocalPosition : _rest[i].Position);
    }

    private Transform Bone(string name) => Array.Find(_bones, bone => bone.Name == name) ?? throw new InvalidOperationException($"The rig has no {name}.");
}
