namespace Quarnby;

/// <summary>A class's aura in the party's panel, faded while nobody of that class is in the party.</summary>
public sealed class PartyAuraRowUI : Widget
{
    public Image frame = null!;
    public Image portrait = null!;
    public Label titleText = null!;
    public Label descText = null!;
    public Label stateText = null!;
    public AlphaGroup group = null!;
    public Color activeFrameColor = PartyManager.PartyColor;
    public Color inactiveFrameColor = Color.White.WithAlpha(0.28f);
    public Color activeStateColor = PartyManager.PartyColor;
    public Color inactiveStateColor = Theme.Text2;
    public float inactiveAlpha = 0.45f;

    public void Show(CharacterData character, bool isActive)
    {
        portrait.ShowOrHide(character.icon);
        titleText.Text = $"{character.LocalizedPartyAuraTitle} <size=70%><alpha=#99>{character.LocalizedName}</size>";
        descText.Text = PartyManager.FormatAuraEffects(character);
        group.Alpha = isActive ? 1 : inactiveAlpha;
        frame.Color = isActive ? activeFrameColor : inactiveFrameColor;
        stateText.Color = isActive ? activeStateColor : inactiveStateColor;
        stateText.Text = isActive ? Loc.GetOr("party_aura_active", "активна") : Loc.GetOr("party_aura_inactive", "нет в пати");
    }
}
