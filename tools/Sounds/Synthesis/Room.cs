namespace Vorn.Sounds;

/// <summary>A room's answer to a sound: eight delays of unlike lengths that feed each other and lose treble on the way.</summary>
public static class Room
{
    private static readonly int[] Lengths = [1123, 1327, 1543, 1777, 2003, 2251, 2503, 2801];

    /// <summary>Only the echo, for two ears; after the given seconds it is 60 dB quieter.</summary>
    public static (Sound Left, Sound Right) Echo(Sound source, double seconds, double treble = 4500)
    {
        var lines = Lengths.Select(length => new float[length]).ToArray();
        var keep = Lengths.Select(length => Math.Pow(10, -3.0 * length / (seconds * Sound.Rate))).ToArray();
        var soft = 1 - Math.Exp(-Math.Tau * treble / Sound.Rate);
        var dull = new double[8];
        var output = new double[8];
        var (left, right) = (Sound.Silence(source.Seconds), Sound.Silence(source.Seconds));
        for (var i = 0; i < source.Samples.Length; i++)
        {
            var sum = 0.0;
            for (var k = 0; k < 8; k++)
            {
                var heard = lines[k][i % Lengths[k]];
                dull[k] += soft * (heard - dull[k]);
                output[k] = dull[k] * keep[k];
                sum += output[k];
            }

            for (var k = 0; k < 8; k++)
            {
                lines[k][i % Lengths[k]] = (float)(source.Samples[i] + output[k] - sum / 4);
            }

            left.Samples[i] = (float)(output[0] - output[2] + output[4] - output[6]) * 0.35f;
            right.Samples[i] = (float)(output[1] - output[3] + output[5] - output[7]) * 0.35f;
        }

        return (left, right);
    }

    /// <summary>Puts a mono sound into a room and lets it ring out.</summary>
    public static Sound InRoom(this Sound sound, double seconds, double amount)
    {
        var longer = Sound.Silence(sound.Seconds + seconds * 0.7).Add(sound);
        var (left, right) = Echo(longer, seconds);
        return longer.Add(left, 0, amount).Add(right, 0, amount).FadeOut(seconds * 0.3);
    }
}
