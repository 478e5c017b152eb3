/*
 * Plays a random clip as soon as the component starts, then waits a random time between the two
 * intervals before each next one; without clips the routine isn't started.
 */
using System.Collections;

namespace Vorn.Project;

/// <summary>Sounds now and then for as long as its object is there.</summary>
public sealed class RandomSoundInIntervals : Component
{
    [Authored] private AudioClip[] clips = [];
    [Authored] private AudioSource source = null!;
    [Authored] private float minInterval = 1;
    [Authored] private float maxInterval = 20;

    protected override void OnStarted()
    {
        if (clips.Length > 0)
            Start(Repeat());
    }

    private IEnumerator Repeat()
    {
        while (true)
        {
            source.PlayOneShot(RandomUtilities.RandomElement(clips));
            yield return Wait.Seconds(RandomUtilities.Range(minInterval, maxInterval));
        }
    }
}
