/*
 * Draws one line of a board: place, medal, name, value, background and VIP badge. SetData sets all
 * of these anew, so a row can be used again for another entry, and SetVipBadge makes the badge
 * only when it is first shown. The plain weight and margin of the name are kept in _plainName, so
 * that bold and indent can be undone.
 */
namespace Quarnby;

/// <summary>A line of a world board, in the window or on a banner.</summary>
public sealed class GlobalLeaderboardRowUI : Widget
{
    private static readonly Color[] MedalColors = [Theme.Gold, Color.Hex("#C9D1DC"), Color.Hex("#D9925A")];

    public Label rankText = null!;
    public Label nameText = null!;
    public Label netWorthText = null!;
    public Image background = null!;

    /// <summary>Behind the places of the best three.</summary>
    public Image medal = null!;
    public Rectangle? vipBadge;
    public Color normalColor = new(1, 1, 1, 0.05f);
    public Color playerColor = new(1, 0.85f, 0.3f, 0.25f);

    private (FontWeight Weight, float LeftMargin)? _plainName;

    public bool HasVipBadge => vipBadge is not null;

    /// <summary>
    /// Read once and kept. The first reading must come before the name is made bold or indented, or
    /// the changed look would be taken for the plain one.
    /// </summary>
    private (FontWeight Weight, float LeftMargin) PlainName => _plainName ??= (nameText.Weight, nameText.LeftMargin);

    public void SetData(CloudLeaderboardService.GlobalEntry entry) =>
        SetData(entry.rank, entry.displayName, Dollars.Of(entry.netWorth), entry.isPlayer, entry.isVip);

    public void SetData(int rank, string displayName, string valueText, bool isPlayer, bool isVip)
    {
        // Places count from 1: place 3 takes the colour at index 2, while 0 and 4 get no medal.
        var hasMedal = rank >= 1 && rank <= MedalColors.Length;
        medal.Color = hasMedal ? MedalColors[rank - 1] : Color.Clear;
        rankText.Show($"#{rank}", hasMedal ? Theme.Ink : Theme.Text2OverWorld);
        var plainWeight = PlainName.Weight;
        nameText.Verbatim().Text = displayName;
        nameText.Weight = isPlayer ? FontWeight.Bold : plainWeight;
        netWorthText.Text = valueText;
        background.Color = isPlayer ? playerColor : normalColor;
        // The player's own line follows the local setting and leaves the entry's isVip aside.
        SetVipBadge(isPlayer ? VipPerks.ShowBadge : isVip && VipBadge.Visible);
    }

    public void SetVipBadge(bool show)
    {
        // Hiding makes no badge; it only switches off one that exists and passes the plain margin
        // on for the name.
        if (show)
            EnsureVipBadge();
        vipBadge?.Node.IsActive = show;
        VipBadge.ApplyNameIndent(nameText, vipBadge, PlainName.LeftMargin, show);
    }

    /// <summary>True when it had to be made.</summary>
    public bool EnsureVipBadge(Sprite? sprite = null) =>
        !HasVipBadge && (vipBadge = VipBadge.CreateNamePlaque(nameText, sprite)) is not null;
}
