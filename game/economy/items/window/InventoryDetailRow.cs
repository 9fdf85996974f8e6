namespace Quarnby;

/// <summary>A named value in the bag's details; items and tools use the same three.</summary>
public sealed class InventoryDetailRow : Widget
{
    public Label label = null!,
        value = null!;

    public void Show(string name, string text)
    {
        Node.IsActive = true;
        label.Text = name;
        value.Text = text;
    }
}
