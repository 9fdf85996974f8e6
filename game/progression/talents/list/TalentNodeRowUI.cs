/*
 * Shows one skill and reports presses of minus and plus as steps of -1 and +1. Bind stores the
 * skill and has to come before Set, which draws confirmed rank and staged points together. The row
 * changes no points itself: OnStep's owner does, and then calls Set again.
 */
namespace Quarnby;

/// <summary>A skill in the list: what it gives, its rank with the points that wait to be confirmed, and minus and plus.</summary>
public sealed partial class TalentNodeRowUI : Widget
{
    public Label nameText = null!;
    public Label effectText = null!;
    public Label badgeText = null!;
    public Label countText = null!;
    public Image fillImage = null!;
    public Image pendingFillImage = null!;
    public Button minusButton = null!;
    public Button plusButton = null!;
    public Image iconImage = null!;

    public TalentNode? Skill { get; private set; }
    public Action<TalentNodeRowUI, int>? OnStep { get; set; }

    internal static string SoonText => Loc.GetOr("talent_soon", "скоро");

    protected override void Prepare()
    {
        // OnStep is read at the click, so it may be assigned or replaced after the buttons are
        // wired.
        Listen(minusButton.Clicked, () => OnStep?.Invoke(this, -1));
        Listen(plusButton.Clicked, () => OnStep?.Invoke(this, 1));
    }

    public void Bind(TalentNode node)
    {
        Skill = node;
        nameText.Text = TalentCatalog.NodeName(node);
        badgeText.ShowOrHide(node.implemented ? null : SoonText);
        TalentIcons.Apply(iconImage, node.id);
    }

    public void Set(int rank, int pending, bool canMinus, bool canPlus, Color accent)
    {
        if (Skill is not { } node)
            return;
        // The effect is described as it will be once the staged points are confirmed, with their
        // number added in brackets.
        effectText.Text = TalentCatalog.NodeDesc(node, rank + pending) + (pending > 0 ? $"  <color=#F2C94C>(+{pending})</color>" : "");
        countText.Text = $"{rank + pending}/{node.cap}";
        (fillImage.Color, fillImage.FillAmount) = (accent, Share(rank));
        // With cap 5, rank 2 and 1 pending, the main bar fills 0.4 and this one 0.6; the 0.2
        // between them is the staged part.
        pendingFillImage.FillAmount = Share(rank + pending);
        (minusButton.IsInteractable, plusButton.IsInteractable) = (canMinus, canPlus);

        // A cap below 1 gives an empty bar instead of a division by zero.
        float Share(int points) => node.cap < 1 ? 0 : Maths.Clamp01((float)points / node.cap);
    }

    /// <summary>Follows the name of what the game doesn't have yet.</summary>
    internal static string SoonSuffix(bool implemented) => implemented ? "" : $"  <color=#F2C94C>{SoonText}</color>";
}
