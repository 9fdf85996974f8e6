using static Quarnby.VipUiKit;

namespace Quarnby;

// The card makes itself, with its heading, at the top of the offers.
public sealed partial class ShopCardVipUI
{
    public const string SectionObjectName = "Section_vip";
    public const string GridObjectName = "Grid_vip";
    public const string CardObjectName = "Card_vip";
    private const float CardW = 1308,
        CardH = 300,
        SectionHeaderH = 58;

    private static readonly Vector2 LeftMiddle = new(0, 0.5f);

    public static void EnsureInShop(Node panelRoot, ShopTabsUI tabs)
    {
        if (!VipUi.IsAvailable || panelRoot.GetInChildren<ShopCardVipUI>(evenInactive: true) is not null)
            return;
        if (FindSpecialList(tabs) is { } list)
            BuildSection(list, ResolveFrom(panelRoot)).SiblingIndex = 0;
        else
            Log.Warning("[ShopCardVip] Во вкладке «Акции» нет прокрутки — карточку VIP положить некуда.");
    }

    public static Node? FindSpecialList(ShopTabsUI tabs) => tabs.GetScroll(tabs.IndexOf(GemShopPanelUI.TabIdSpecial))?.Content?.Node;

    public static Node BuildSection(Node list, Style s)
    {
        var section = Column(Rect(SectionObjectName, list).Hidden(), 8).Node;
        var header = Rect("Header", section);
        var grid = Rect(GridObjectName, section).Add<Grid>().Padded(new(0, 8, 0, 4));
        (grid.Columns, grid.CellSize, grid.Spacing) = (1, new(CardW, CardH), new(16));
        var card = Panel(CardObjectName, grid.Node, s, GoldDeep, raycast: true).Add<ShopCardVipUI>();
        card.sectionRoot = section;
        Panel("Inner", card.Node, s, VipDark).Fill(4).Corners = Theme.Corners.Button;
        card.BuildHeader(header, s);
        card.BuildEmblem(s);
        card.BuildPerks(s);
        card.BuildOffer(s);
        section.IsActive = true;
        return section;
    }

    private void BuildHeader(Rectangle header, Style s)
    {
        Fixed(header, -1, SectionHeaderH);
        sectionTitleText = Fitted(Head("Title", header.Node, s, 36, Ink, Anchor.BottomLeft, ""), 20, new(4, 0), new(1300, 38));
        sectionSubtitleText = Fitted(Body("Subtitle", header.Node, s, 18, InkSub, Anchor.TopLeft, ""), 11, new(5, -38), new(1290, 22));
    }

    private void BuildEmblem(Style s)
    {
        glow = Icon("Glow", Node, s, s.rays, Gold.WithAlpha(0.28f), Color.Clear).Rect;
        Place(glow, LeftMiddle, new(0.5f), new(118, 18), new(260));
        artImage = Icon("Art", Node, s, s.crown, Gold, Gold);
        Place(artImage.Rect, LeftMiddle, new(0.5f), new(118, 18), new(132));
        titleText = Fitted(Head("Title", Node, s, 96, Gold, Anchor.Left, ""), 48, new(214, -46), new(200, 104));
        subtitleText = Fitted(Body("Subtitle", Node, s, 22, OnDarkSub, Anchor.TopLeft, "", wrap: true), 13, new(214, -152), new(210, 60));
        activeStampImage = Pill("ActiveStamp", Node, s, StampGreen, "", 24, Color.White, out activeStampText).Hidden();
        TopLeft(activeStampImage, 34, -232, 380, 44);
    }

    private void BuildPerks(Style s)
    {
        var column = Column(Rect("Perks", Node), 6);
        TopLeft(column, 444, -34, 520, 236);
        foreach (var perk in CardPerks)
        {
            var row = Rect($"Perk_{perk}", column.Node);
            Fixed(row, -1, 52);
            Place(Icon("Bullet", row.Node, s, s.circle, Gold, Gold).Rect, LeftMiddle, LeftMiddle, new(4, 0), new(16));
            var text = Body("Text", row.Node, s, 23, OnDark, Anchor.Left, VipPanelUI.PerkSample(perk), wrap: true).Fill(new(32, 2, 4, 2));
            Auto(text, 13, 23);
            perkRows.Add(row.Node);
            perkTexts.Add(text);
        }
    }

    private void BuildOffer(Style s)
    {
        priceText = Fitted(Head("Price", Node, s, 44, OnDark, Anchor.Centre, ""), 20, new(994, -34), new(290, 58));
        captionText = Fitted(Body("Caption", Node, s, 17, OnDarkSub, Anchor.Top, "", wrap: true), 11, new(994, -96), new(290, 52));
        buyButton = Btn("BuyButton", Node, s, Tone.Gold, "", 36, out buttonLabel);
        Place(buyButton.Node.Rect, Vector2.Zero, Vector2.Zero, new(994, 26), new(290, 86));
    }

    /// <summary>Puts a text at its place from the top left, where it may shrink to fit.</summary>
    private static Label Fitted(Label text, float smallest, Vector2 at, Vector2 size)
    {
        Auto(text, smallest, text.FontSize);
        TopLeft(text, at.X, at.Y, size.X, size.Y);
        return text;
    }
}
