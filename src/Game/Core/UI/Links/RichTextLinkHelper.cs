namespace Vorn.Core;

/// <summary>Makes the links of a text work: addresses open in the browser, everything else goes to whoever listens.</summary>
[Needs(typeof(Label))]
public sealed class RichTextLinkHelper : Component, IPointerClick
{
    [Authored] public Hook<string>? OnNonUrlLinkClicked = new();

    private Label? _textLabel;

    protected override void OnCreated() => _textLabel = Get<Label>();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_textLabel!.LinkAt(pointer.Position) is { } link)
            Follow(link);
    }

    /// <summary>As if the link had been clicked.</summary>
    public void Follow(string link)
    {
        Log.Info($"Link clicked: {link}");
        if (Uri.TryCreate(link, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
        {
            var url = URLQueryHelper.GenerateDefaultUTMForUrl(link, "clicked-url");
            Log.Info($"Opening {url}");
            Browser.Open(url);
        }
        else if (OnNonUrlLinkClicked != null)
            OnNonUrlLinkClicked.Raise(link);
        else
            Log.Warning($"Nobody takes the link {link}.", this);
    }
}
