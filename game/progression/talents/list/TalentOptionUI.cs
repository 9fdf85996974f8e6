namespace Quarnby;

/// <summary>One of a milestone's two options.</summary>
public sealed class TalentOptionUI : Widget
{
    public Button button = null!;
    public Label nameText = null!;
    public Label descText = null!;
    public Image iconImage = null!;

    /// <summary>Over the button's ground, which is grey once it can't be pressed.</summary>
    public Image chosenTint = null!;

    public void Bind(TalentMilestoneOption option)
    {
        nameText.Text = TalentCatalog.OptionName(option) + TalentNodeRowUI.SoonSuffix(option.implemented);
        descText.Text = TalentCatalog.OptionDesc(option);
        TalentIcons.Apply(iconImage, option.id);
    }

    public void Set(bool canChoose, Color tint) => (button.IsInteractable, chosenTint.Color) = (canChoose, tint);
}
