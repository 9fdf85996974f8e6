namespace Quarnby;

/// <summary>A line of the <see cref="ChoiceListUI"/>.</summary>
public sealed record Choice(string Text, Action Choose, bool IsAllowed = true)
{
    /// <summary>Stands in for a button that can't be reached, such as one on a board in the world.</summary>
    public static Choice Of(Button button) => new(button.Node.GetInChildren<Label>()?.Text ?? "", button.Click, button.IsUsable);
}
