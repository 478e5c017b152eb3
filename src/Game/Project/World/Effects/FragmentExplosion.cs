using System.Collections;

namespace Vorn.Project;

/// <summary>Pieces that fly apart, vanish after a while and can be put together again.</summary>
public sealed class FragmentExplosion : Component
{
    [Authored] private float _minForce = 1.25f;
    [Authored] private float _maxForce = 5;
    [Authored] private float _radius = 10;

    /// <summary>Seconds until they are gone.</summary>
    [Authored] private float _destroyDelay = 5;

    private readonly List<FragmentPositionAndRotation> _fragments = [];

    public readonly record struct FragmentPositionAndRotation(Entity Fragment, Body Rigidbody, Vector3 Position, Quaternion Rotation);

    public void Explode()
    {
        foreach (var piece in _fragments)
            Start(Fly(piece));
    }

    public void Reset()
    {
        foreach (var (fragment, _, position, rotation) in _fragments)
        {
            fragment.SetActive(false);
            fragment.Transform.SetParent(Transform);
            (fragment.Transform.LocalPosition, fragment.Transform.LocalRotation) = (position, rotation);
        }
    }

    protected override void OnCreated()
    {
        foreach (var piece in Transform.Children)
            if (piece.Get<Body>() is { } body)
                _fragments.Add(new(piece.Entity, body, piece.LocalPosition, piece.LocalRotation));
    }

    /// <summary>They lie elsewhere by now, and would stay when their owner goes.</summary>
    protected override void OnRemoved()
    {
        foreach (var piece in _fragments)
            Destroy(piece.Fragment);
    }

    private IEnumerator Fly(FragmentPositionAndRotation piece)
    {
        piece.Fragment.Transform.SetParent(Transform.Root == Transform ? null : Transform.Root);
        piece.Fragment.SetActive(true);
        piece.Rigidbody.Velocity = default;
        piece.Rigidbody.Blast(RandomUtilities.Range(_minForce, _maxForce), Transform.Position, _radius);
        yield return Wait.Seconds(_destroyDelay);
        piece.Fragment.SetActive(false);
    }
}
