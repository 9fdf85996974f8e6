namespace Quarnby;

/// <summary>A button of a row in the players list, whose words and colour tell what it does now.</summary>
[Authored]
public sealed record RowAction(Button Button, Label Label)
{
    public void Hide() => Button.Node.IsActive = false;

    public void Show(string text, Color color, bool canPress = true)
    {
        Label.Text = text;
        Button.BaseColor = color;
        Button.Show(true, canPress);
    }
}
