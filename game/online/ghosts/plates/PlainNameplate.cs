/*
 * Draws a nameplate as a single label on a canvas in the world; each Show rebuilds the whole rich
 * text from its arguments, so nothing of the former text stays.
 */
namespace Quarnby;

/// <summary>A nameplate of text alone, for a scene that has no layout of one.</summary>
internal sealed class PlainNameplate
{
    private const float MetresPerUnit = 0.01f;
    private const string VipPrefix = "<b><color=#FFC83D>VIP</color></b> ";

    private readonly Label _text;

    public PlainNameplate(Node parent, Font? font)
    {
        var board = new Node("Text", parent) { LocalScale = new(MetresPerUnit) };
        board.Add<Canvas>(static canvas => canvas.IsInWorld = true);
        _text = PartyUiBuild.CreateText("Name", board, 22, Theme.Text, Anchor.Centre, font, wrap: true);
        (_text.OutlineWidth, _text.OutlineColor) = (2, Color.Black.WithAlpha(220 / 255f));
        // In canvas units: at 0.01 metres each, 1400 by 250 come to 14 by 2.5 metres.
        _text.Rect.ExtraSize = new(1400, 250);
    }

    public void Show(string name, int level, string company, bool isPartyMember, bool isVip)
    {
        // Party colour wins over VIP colour, yet a VIP in the party still gets the prefix below.
        // Level 0 and an empty company add nothing.
        var text =
            isPartyMember ? $"<color=#46C9B5>{name}</color>"
            : isVip ? $"<color=#FFC83D>{name}</color>"
            : name;
        if (isVip)
            text = VipPrefix + text;
        if (level > 0)
            text = $"{text} <size=70%>| {level}LV</size>";
        _text.Text = company.Length > 0 ? $"{text}\n<size=65%><color=#81B3FF>{company}</color></size>" : text;
    }
}
