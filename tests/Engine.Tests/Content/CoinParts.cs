/*
 * Supplies the asset, records and component that the content tests fill from YAML. Coin holds one
 * field for each kind of value to be read, from enums and curves to references and hooks, and
 * shows them through read-only properties. CoinConfig adds a check of its own and notes what was
 * ready when it was loaded.
 */
using System.Numerics;

namespace Vorn.Engine.Tests;

public enum Metal { None, Copper, Gold }

[Flags]
public enum Sides { None = 0, Left = 1, Right = 2 }

public sealed class CoinConfig : Asset, ICheckedRecord
{
    [Authored] private int _worth = 3;
    [Authored("Rival")] public CoinConfig? Other;
    [Authored] public TextAsset? Legend;
    [Authored] public List<Shine> Shines = [];

    public int Worth => _worth;

    /// <summary>
    /// Null means that the asset is in order; any other text is reported by the content check.
    /// </summary>
    public string? FindFault() => Worth < 0 ? "a coin can't be a debt." : null;
    public bool OtherWasFilled { get; private set; }
    /// <summary>
    /// Worth 7 is what the test gives Penny. The flag is true only if the referenced asset had its
    /// values before this one's OnLoaded ran, even where the two refer to each other.
    /// </summary>
    protected internal override void OnLoaded() => OtherWasFilled = Other?.Worth == 7;
}

[AuthoredRecord]
public class Shine
{
    public float Strength = 1;
    public Color Tint = Color.White;
}

/// <summary>
/// Content picks this type inside a list of Shine by writing "type: Glitter".
/// </summary>
[AuthoredRecord]
public sealed class Glitter : Shine
{
    public int Sparks;
}

/// <summary>Says what a coin buys.</summary>
[AuthoredRecord]
public sealed class Price
{
    /// <summary>
    /// A reference that Describes doesn't count as a use: a coin named only by a price is still
    /// reported as named by nobody.
    /// </summary>
    [Authored(Describes = true)] public CoinConfig? Coin;
    public int Loaves;
}

public sealed class Coin : Component
{
    [Authored] private List<Price> _prices = [];
    [Authored] private Coin? _next;
    [Authored] private Entity? _graphics;
    [Authored] private CoinConfig? _config;
    [Authored] private Metal _metal = Metal.Copper;
    [Authored] private Sides _sides;
    [Authored] private List<Shine> _shines = [];
    [Authored] private Dictionary<Metal, float> _weights = [];
    [Authored] private Curve _flight = new();
    [Authored] private Vector3 _spin;
    [Authored] private AssetRef<CoinConfig> _later;
    [Authored] private Coin? _template;
    [Authored] public Hook OnPickedUp = new();
    [Authored] public Hook<int> OnWorth = new();

    /// <summary>
    /// The tests compare by position, so the order matters. A weight that was not given reads as 0.
    /// </summary>
    public object?[] Values => [_metal, _sides, _spin, _flight.Evaluate(0.5f), _weights.GetValueOrDefault(Metal.Gold), _shines.Count];
    public Entity? Graphics => _graphics;
    public Coin? Next => _next;
    public Coin? Template => _template;
    public CoinConfig? Config => _config;
    public AssetRef<CoinConfig> Later => _later;
    public IReadOnlyList<Shine> Shines => _shines;
    public int Seen { get; private set; }
    /// <summary>
    /// Adds up instead of overwriting, so that several calls from one hook can be told from a
    /// single one.
    /// </summary>
    public void See(int worth) => Seen += worth;
}
