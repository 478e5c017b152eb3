/*
 * Offers its currency to the pawn on pickup, and plays the sound for its type only if the pawn
 * takes it.
 */
namespace Vorn.Project;

public enum CurrencyPickupType { None, Coin, Spraycan, Other, Season }

/// <summary>A coin, a spray can, a token of the season.</summary>
public sealed class CurrencyPickup : PickupBase
{
    [Authored] private CurrencyValueConfig _currency = new();

    /// <summary>Chooses the sound.</summary>
    [Authored] private CurrencyPickupType type;

    public CurrencyValueConfig Currency => _currency;

    /// <summary>For a bag that is filled when it is thrown.</summary>
    public void SetAmount(int amount) => _currency = new() { Config = _currency.Config, Amount = amount };

    /// <summary>
    /// Fills in what is otherwise authored, for a pickup put together in code.
    /// </summary>
    internal void SetUp(CurrencyConfig? currency, int amount, CurrencyPickupType kind, Transform graphics) =>
        (_currency, type, GraphicsTransform) = (new() { Config = currency, Amount = amount }, kind, graphics);

    protected override bool TryPickup(PawnController pawn)
    {
        // No handler counts as a refusal too; the base then lets the pickup hop and stay.
        if (pawn.TryPickupCurrency?.Invoke(_currency) != true)
            return false;
        // None and Other get no streak sound.
        PickupStreakAudio? audio = type switch
        {
            CurrencyPickupType.Coin => CoinPickupAudio.Instance,
            CurrencyPickupType.Spraycan => SpraycanPickupAudio.Instance,
            CurrencyPickupType.Season => SeasonPickupAudio.Instance,
            _ => null,
        };
        audio?.PlayAudio();
        return true;
    }
}
