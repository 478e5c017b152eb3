/*
 * Builds popups and plain screens out of entities for tests. Popup starts from View, hangs its
 * parts below that root and puts them into the view's fields by name through Fill. Everything is
 * created asleep and handed back so, which leaves waking it to the caller.
 */
using System.Reflection;

namespace Vorn.Core.Tests;

/// <summary>Small templates built in code, wired as content would wire them.</summary>
internal static class PopupTemplates
{
    public static PopupView Popup(string name = "Popup") => Popup<PopupView>(name);

    public static T Popup<T>(string name) where T : PopupView, new()
    {
        var view = View<T>(name);
        var root = view.Transform;
        var title = Part(root, "TitleElements");
        var confirmation = Part(root, "Confirmation");
        Fill(view, "_titleElements", title.Entity);
        Fill(view, "_titleLabel", Part(title, "Title").Entity.Add<Label>());
        Fill(view, "_messageLabel", Part(root, "Message").Entity.Add<Label>());
        view.ConfirmationElements = confirmation.Entity;
        view.ConfirmationMessageLabel = Part(confirmation, "ConfirmationMessage").Entity.Add<Label>();
        view.ConfirmationToggle = Button<Toggle>(confirmation, "Toggle", new(0, 150));
        // Each name serves twice, for the entity and for the fields: "accept" fills _acceptButton
        // and _acceptButtonLabel. Renaming either field in the view breaks this only at run time.
        foreach (var (field, x) in new[] { ("accept", 150f), ("decline", -150f) })
        {
            var button = Button<VornButton>(root, field, new(x, 0));
            Fill(view, $"_{field}Button", button);
            Fill(view, $"_{field}ButtonLabel", Part(button.Transform, "Label").Entity.Add<Label>());
        }
        return view;
    }

    public static T View<T>(string name) where T : ScreenView, new()
    {
        // Awake, the view would start before its canvas and other fields are filled.
        var entity = Entity.CreateAsleep(name);
        var canvas = entity.Add<Canvas>();
        var view = entity.Add<T>();
        Fill(view, "_canvas", canvas);
        var veil = Part(entity.Transform, "Veil");
        veil.Entity.Get<UiRect>()!.Size = new(1280, 720);
        veil.Entity.Add<Image>().CatchesPointer = true;
        return view;
    }

    public static void Fill(object owner, string field, object? value)
    {
        // Reflection does not show private fields of a base class on a derived type, so each level
        // is searched in turn, the most derived first.
        for (var type = owner.GetType(); type != null; type = type.BaseType)
            if (type.GetField(field, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public) is { } found)
            {
                found.SetValue(owner, value);
                return;
            }
        // A missing field stops the test here instead of leaving a part unwired.
        throw new MissingFieldException(owner.GetType().Name, field);
    }

    private static Transform Part(Transform parent, string name)
    {
        var entity = Entity.CreateAsleep(name, parent);
        // View and Button fetch this UiRect without a check, so each part must have one.
        entity.Add<UiRect>();
        return entity.Transform;
    }

    private static T Button<T>(Transform parent, string name, Vector2 position) where T : Control, new()
    {
        var entity = Part(parent, name).Entity;
        var rect = entity.Get<UiRect>()!;
        (rect.Size, rect.Position) = (new(200, 72), position);
        return entity.Add<T>();
    }
}
