using System.Collections;

namespace Vorn.Core;

/// <summary>The letters of a title hop in turn when it appears; when they stand, a glint runs through them.</summary>
[Needs(typeof(Label))]
public sealed class HoppingLetters : Component
{
    private const byte Glint = 90;

    /// <summary>Units by which the letters leave their line, over the seconds.</summary>
    [Authored] private Curve _hops = new();
    [Authored] private float _secondsPerLetter = 0.04f;

    protected override void OnEnabled() => Start(Play(Get<Label>()!));

    protected override void OnDisabled() => Get<Label>()!.Play = default;

    private IEnumerator Play(Label title)
    {
        yield return CurvePlayer.Play(_hops, static () => false, height => RichTextUtilities.SetCharOffset(title, height));
        for (var letter = 0; letter < title.Laid.Letters.Count; letter++)
        {
            RichTextUtilities.SetCharAlpha(title, letter, Glint);
            yield return Wait.Seconds(_secondsPerLetter);
        }
        title.Play = default;
    }
}
