namespace Vorn.Sounds;

/// <summary>What a sound is for: the mix group that plays it and how loud it is heard, in LUFS.</summary>
public sealed record Role(string Group, double Level)
{
    public static readonly Role Touch = new("Interface", -24);
    public static readonly Role Notice = new("Interface", -20);
    public static readonly Role Reward = new("Interface", -17);
    public static readonly Role Word = new("Interface", -19);
    public static readonly Role Crowd = new("Interface", -19);
    public static readonly Role Pickup = new("World", -20);
    public static readonly Role Step = new("World", -24);
    public static readonly Role Move = new("World", -21);
    public static readonly Role Thing = new("World", -20);
    public static readonly Role Bang = new("World", -14);
    public static readonly Role Bed = new("World", -24);
    public static readonly Role Enemy = new("Enemies", -20);
    public static readonly Role EnemyBack = new("Enemies", -24);
    public static readonly Role Jingle = new("Music", -18);
    public static readonly Role Music = new("Music", -22);
}

/// <summary>One of the takes a recipe is asked for, counted from 1. The dice fall the same way in every run.</summary>
public readonly record struct Take(int Number, int Count, Random Dice)
{
    /// <summary>How far this take is on the way from the first (0) to the last (1).</summary>
    public double Way => Count < 2 ? 1 : (Number - 1.0) / (Count - 1);
}

/// <summary>How a sound, or a family of takes of it, is made. One channel is an effect, two are music.</summary>
public sealed record Recipe(string Name, Role Role, int Takes, bool Loops, string Purpose, Func<Take, Sound[]> Make)
{
    public static Recipe Once(string name, Role role, int takes, string purpose, Func<Take, Sound> make) =>
        new(name, role, takes, false, purpose, take => [make(take)]);

    public static Recipe Loop(string name, Role role, string purpose, Func<Take, Sound> make) =>
        new(name, role, 1, true, purpose, take => [make(take)]);

    /// <summary>Music for two ears; all of it loops but the jingles.</summary>
    public static Recipe Play(string name, Role role, int takes, string purpose, Func<Take, Score> write) =>
        new(name, role, takes, role == Role.Music, purpose, take => write(take).Record(role == Role.Music));

    /// <summary>The files this recipe makes: one with its own name, or several that are numbered from 1.</summary>
    public IEnumerable<(string Name, Recipe Recipe, Take Take)> Files() =>
        Enumerable.Range(1, Takes).Select(number =>
        {
            var name = Takes == 1 ? Name : $"{Name}_{number}";
            return (name, this, new Take(number, Takes, new Random(Seed(name))));
        });

    // The language's own hash of a text differs from run to run; the sounds must not.
    private static int Seed(string text) => text.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter));
}

/// <summary>Every sound of the game.</summary>
public static class Catalogue
{
    public static IReadOnlyList<Recipe> All { get; } =
    [
        .. InterfaceSounds.All,
        .. WordSounds.All,
        .. MovementSounds.All,
        .. PickupSounds.All,
        .. WorldSounds.All,
        .. EnemySounds.All,
        .. QuarterMusic.All,
        .. SeasonMusic.All,
        .. GameMusic.All,
    ];
}
