namespace Quarnby;

/// <summary>A step, or the objective, in the journal's details.</summary>
public sealed class MissionObjectiveRowUI : Widget
{
    public Image background = null!;
    public Node checkMark = null!;
    public Label text = null!,
        countText = null!;

    public void Refresh(string label, string count, bool done, bool current)
    {
        var color =
            done ? MissionColors.ObjectiveDone
            : current ? Theme.Text
            : MissionColors.ObjectiveTodo;
        checkMark.IsActive = done;
        text.Show(label, color);
        countText.Show(count, color);
        background.Color = current ? Theme.Card : Color.Clear;
    }
}
