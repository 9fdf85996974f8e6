namespace Quarnby;

/// <summary>A tab of the journal, with the number of rewards that wait in it. Its <see cref="TabBar"/> takes the taps and tints it.</summary>
public sealed class MissionJournalTabUI : Widget
{
    private const int LargestBadge = 99;

    public Button button = null!;
    public Label label = null!,
        badgeText = null!;
    public Node badgeRoot = null!;
    public Node? selectedMark;

    public void Refresh(string title, int badge, bool selected)
    {
        label.Show(title, selected ? Theme.Text : MissionColors.TabLabel);
        selectedMark?.IsActive = selected;
        badgeRoot.IsActive = badge > 0;
        badgeText.Text = badge > LargestBadge ? $"{LargestBadge}+" : $"{badge}";
    }
}
