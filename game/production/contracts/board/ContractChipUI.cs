namespace Quarnby;

/// <summary>A picture, a number and a word below it: a reward, or a good that is asked for.</summary>
public sealed class ContractChipUI : Widget
{
    public Image iconImage = null!;
    public Label valueText = null!;
    public Label captionText = null!;

    public void Show(Sprite? icon, string value, string caption, Color? iconTint = null)
    {
        iconImage.ShowOrHide(icon);
        iconImage.Color = iconTint ?? Color.White;
        ShowTexts(value, caption, Theme.Ink2);
    }

    public void Show(ResourceType type, int amount, string caption, Color captionColor)
    {
        iconImage.ShowResource(type);
        ShowTexts($"{amount}", caption, captionColor);
    }

    public void Hide() => Node.IsActive = false;

    private void ShowTexts(string value, string caption, Color captionColor)
    {
        Node.IsActive = true;
        valueText.Text = value;
        captionText.ShowOrHide(caption);
        captionText.Color = captionColor;
    }
}
