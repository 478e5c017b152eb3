namespace Vorn.Core;

/// <summary>The one place where the game picks at random.</summary>
public static class RandomUtilities
{
    /// <summary>The shared generator; seeded anew at every area load.</summary>
    public static Random Shared => GameLoop.Current.Get<Dice>().Random;

    public static void Seed(int seed) => GameLoop.Current.Get<Dice>().Random = new(seed);

    /// <summary>Uniform between both ends, included.</summary>
    public static float Range(float min, float max) => min + (max - min) * Shared.NextSingle();

    /// <summary>Uniform, the upper end excluded.</summary>
    public static int Range(int min, int max) => Draw(Shared, min, max);

    /// <summary>Uniform, at most 1 from the middle.</summary>
    public static Vector3 InsideUnitSphere()
    {
        while (true)
            if (new Vector3(Range(-1f, 1f), Range(-1f, 1f), Range(-1f, 1f)) is var point && point.LengthSquared() <= 1)
                return point;
    }

    public static T RandomElement<T>(IList<T> array) =>
        array.Count > 0 ? array[Shared.Next(array.Count)] : throw new ArgumentException("Array must be non-empty", nameof(array));

    public static T RandomElementWithFallback<T>(IList<T> array, T fallback) => array.Count == 0 ? fallback : RandomElement(array);

    /// <summary>An element chosen by weight. A list of one element gives that one whatever its weight.</summary>
    public static T RollTable<T>(List<T> table, Func<T, int> weightFunc) => table.Count == 1 ? table[0] : Roll(Shared, table, weightFunc);

    public static T RollTable<T>(T[] table, Func<T, int> weightFunc) => Roll(Shared, table, weightFunc);

    public static T RollTable<T>(Random randomInstance, T[] table, Func<T, int> weightFunc) => Roll(randomInstance, table, weightFunc);

    /// <summary>Shuffles the array in place and returns it.</summary>
    public static T[] Shuffle<T>(T[] array)
    {
        ShuffleInPlace(array);
        return array;
    }

    /// <summary>A shuffled copy.</summary>
    public static T[] Shuffle<T>(List<T> lst) => Shuffle(lst.ToArray());

    public static void ShuffleInPlace<T>(IList<T> array) => ShuffleInPlace(array, Shared);

    public static void ShuffleInPlace<T>(IList<T> array, Random randomInstance)
    {
        for (var i = 0; i < array.Count; i++)
            Swap(array, i, Draw(randomInstance, i, array.Count));
    }

    /// <summary>The last element ends somewhere else, so that a list played again and again repeats less.</summary>
    public static void ShuffleInPlaceNoRepeats<T>(IList<T> array)
    {
        if (array.Count == 0)
            return;
        for (var i = 0; i < array.Count - 1; i++)
            Swap(array, i, Draw(Shared, i, array.Count));
        Swap(array, array.Count - 1, Draw(Shared, 0, array.Count - 1));
    }

    private static T Roll<T>(Random random, IReadOnlyList<T> table, Func<T, int> weightFunc)
    {
        var total = table.Sum(weightFunc);
        if (total == 0)
            throw new ArgumentException("Table has no weights. Can't roll random item", nameof(table));
        var roll = Draw(random, 0, total);
        foreach (var item in table)
            if ((roll -= weightFunc(item)) < 0)
                return item;
        throw new InvalidOperationException("Assertion failed. No item rolled");
    }

    private static int Draw(Random random, int min, int max) => max <= min ? min : random.Next(min, max);

    private static void Swap<T>(IList<T> array, int a, int b) => (array[a], array[b]) = (array[b], array[a]);

    private sealed class Dice
    {
        public Random Random = new();
    }
}
