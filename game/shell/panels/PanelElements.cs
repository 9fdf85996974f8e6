namespace Quarnby;

/// <summary>Short ways to show and hide what panels are made of.</summary>
public static class PanelElements
{
    /// <summary>In its own colour, or in another one.</summary>
    public static void Show(this Label? label, string text, Color? color = null)
    {
        if (label.Live is not { } one)
            return;
        one.Text = text;
        if (color is { } other)
            one.Color = other;
    }

    /// <summary>An empty text takes no room.</summary>
    public static void ShowOrHide(this Label label, string? text)
    {
        label.Node.IsActive = !string.IsNullOrEmpty(text);
        if (label.Node.IsActive)
            label.Text = text!;
    }

    public static void ShowOrHide(this Image image, Sprite? picture)
    {
        image.Sprite = picture;
        image.IsEnabled = picture is not null;
    }

    public static void Show(this Button button, bool isShown, bool canPress = true) =>
        (button.Node.IsActive, button.IsInteractable) = (isShown, canPress);

    /// <summary>For what a player has typed: no tags are read in it, and no gaps put into its numbers.</summary>
    public static Label Verbatim(this Label label)
    {
        (label.UsesTags, label.GroupsDigits) = (false, false);
        return label;
    }
}
