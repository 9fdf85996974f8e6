/*
 * Shows one hybrid in two steps: Bind writes the texts and icon that belong to the hybrid, and Set
 * writes the progress. Set takes ready figures and keeps none of them, so the caller has to pass
 * new ones after each change.
 */
namespace Quarnby;

/// <summary>A bond of two professions in the list, and how far it is.</summary>
public sealed partial class TalentHybridRowUI : Widget
{
    public Label nameText = null!;
    public Label descText = null!;
    public Label stateText = null!;
    public Image accentImage = null!;
    public AlphaGroup group = null!;
    public Image iconImage = null!;

    public void Bind(TalentHybrid hybrid)
    {
        var pair = $"{ProfessionUtil.LocalizedName(hybrid.a)} + {ProfessionUtil.LocalizedName(hybrid.b)}";
        nameText.Text =
            $"{TalentCatalog.HybridName(hybrid)}  <size=70%><color=#9AA3AE>{pair}</color></size>"
            + TalentNodeRowUI.SoonSuffix(hybrid.implemented);
        descText.Text = TalentCatalog.HybridDesc(hybrid);
        TalentIcons.Apply(iconImage, TalentTree.HybridNodeId(hybrid));
    }

    public void Set(bool active, int spentA, int spentB, int need, Color accentA, Color accentB)
    {
        // The state follows active alone and is not worked out from the numbers. With need 20,
        // spentA 12 and spentB 20, the text ends in "12/20 · 20/20".
        if (active)
            stateText.Show(Loc.GetOr("talent_hybrid_on", "Активна"), PartyUiBuild.Speaking);
        else
            stateText.Show(Loc.GetOr("talent_hybrid_req", "Нужно по {0} в обеих: {1}/{0} · {2}/{0}", need, spentA, spentB), Theme.Text2);
        group.Alpha = active ? 1 : 0.62f;
        accentImage.Color = active ? Color.Lerp(accentA, accentB, 0.5f) : Theme.BarTrack;
    }
}
