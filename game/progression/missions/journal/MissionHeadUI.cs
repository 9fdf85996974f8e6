namespace Quarnby;

/// <summary>Picture, number, title and goal of a mission: the same on its card and in the details.</summary>
public sealed class MissionHeadUI : Widget
{
    public Image image = null!,
        imageBack = null!;
    public Label imagePlaceholder = null!,
        numberText = null!,
        titleText = null!,
        descriptionText = null!;

    public void Refresh(in MissionJournalCardUI.View view)
    {
        numberText.Text = view.number;
        titleText.Text = view.title;
        descriptionText.Text = view.description;
        image.ShowOrHide(view.image);
        imageBack.Color = view.placeholderColor;
        imagePlaceholder.ShowOrHide(view.image is null ? view.placeholder : null);
    }
}
