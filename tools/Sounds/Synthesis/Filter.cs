namespace Vorn.Sounds;

/// <summary>
/// A second-order state-variable filter. It stays stable while its frequency moves, which every sweep here relies on.
/// </summary>
public sealed class Filter
{
    private readonly double _damping;
    private readonly double _stretch;
    private readonly double _dry;
    private readonly double _band;
    private readonly double _low;
    private double _a1, _a2, _a3;
    private double _state1, _state2;

    private Filter(double hz, double damping, double dry, double band, double low, double stretch = 1)
    {
        (_damping, _stretch, _dry, _band, _low) = (damping, stretch, dry, band, low);
        Tune(hz);
    }

    public static Filter LowPass(double hz, double q = 0.707) => new(hz, 1 / q, 0, 0, 1);

    public static Filter HighPass(double hz, double q = 0.707) => new(hz, 1 / q, 1, -1 / q, -1);

    /// <summary>Lets a band through; its middle keeps its level whatever the width.</summary>
    public static Filter Band(double hz, double q) => new(hz, 1 / q, 0, 1 / q, 0);

    /// <summary>Raises or lowers a band around a frequency.</summary>
    public static Filter Bell(double hz, double q, double decibels)
    {
        var a = Math.Pow(10, decibels / 40);
        return new(hz, 1 / (q * a), 1, (a * a - 1) / (q * a), 0);
    }

    /// <summary>Raises or lowers everything above a frequency.</summary>
    public static Filter HighShelf(double hz, double decibels, double q = 0.707)
    {
        var a = Math.Pow(10, decibels / 40);
        return new(hz, 1 / q, a * a, (1 - a) * a / q, 1 - a * a, Math.Sqrt(a));
    }

    public void Tune(double hz)
    {
        var g = Math.Tan(Math.PI * Math.Clamp(hz, 5, Sound.Rate * 0.49) / Sound.Rate) * _stretch;
        _a1 = 1 / (1 + g * (g + _damping));
        _a2 = g * _a1;
        _a3 = g * _a2;
    }

    public double Next(double input)
    {
        var difference = input - _state2;
        var band = _a1 * _state1 + _a2 * difference;
        var low = _state2 + _a2 * _state1 + _a3 * difference;
        _state1 = 2 * band - _state1;
        _state2 = 2 * low - _state2;
        return _dry * input + _band * band + _low * low;
    }
}
