namespace Quarnby;

[Pending]
public sealed class ToolHudIndicatorUI : Component
{
    /// <summary>Shows the tool in hand above a button, in the style of the given text.</summary>
    public static ToolHudIndicatorUI? Attach(Button? itemButton, Label? styleText) => null;
}
