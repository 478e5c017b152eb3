using Vorn.Project.Storage;

namespace Vorn.Project;

/// <summary>Knows what is painted on the walls of the area.</summary>
public sealed class GraffitiObjectSystem(GraffitiViewCollectionConfig styles, ProfileController profile)
{
    /// <summary>Paints the word on the wall, for good, and books it for the child.</summary>
    /// <returns>The letters in which it stands there.</returns>
    public GraffitiViewConfig SubmitGraffitiResult(GraffitiObject wall, PnsResult result)
    {
        var tag = new TagState
        {
            Word = result.Word.FullWord.Text,
            Word2 = result.SelectedWordOption,
            WordActivityId = (int)result.Activity,
            TemplateId = RandomUtilities.Range(0, styles.TemplateCount),
        };
        profile.Area.UpdateTagStateForGraffitiObjectInArea(profile.Area.GetCurrentArea().Config.Id, wall.ObjectId, tag);
        wall.OnCompleted.Raise();
        profile.SubmitPnsResult(result);
        return styles.GetGraffitiViewConfig(tag.TemplateId);
    }
}
