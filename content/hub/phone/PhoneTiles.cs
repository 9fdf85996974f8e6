/*
 * Builds the scrolling right side of the phone's page: a row of four large cards, then three
 * sections of small tiles. Entry makes the common body of both sorts; Hero adds figures and a
 * PhoneHeroCardUI, and Tile hides the status line. Each finished entry is stored in a field of
 * PhonePanelUI, and each group is also registered with the search component. The fields are set
 * while the list's arguments are evaluated, from top to bottom, so the whole list must be built
 * before the panel's app fields are used.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;
using Badge = Quarnby.PhoneAppBadgeUI.BadgeSource;
using Status = Quarnby.PhoneAppStatusUI.Source;

namespace Quarnby.Content;

/// <summary>The right side of the phone's page: four large cards with figures, and the other apps in sections.</summary>
internal static class PhoneTiles
{
    private const float Gap = 10,
        HeroHeight = 172,
        TileHeight = 72;

    private static readonly Color Teal = Color.Hex("#298075"),
        Blue = Color.Hex("#3A6EA5"),
        Amber = Color.Hex("#D98A1F"),
        Rust = Color.Hex("#B9553A"),
        Violet = Color.Hex("#7A5BB0"),
        Green = Color.Hex("#4D8C38"),
        Slate = Color.Hex("#55637A");

    /// <summary>
    /// The width must be known beforehand, since the tiles' size is worked out from it rather than
    /// by the layout.
    /// </summary>
    public static Rectangle Apps(PhonePanelUI ui, PhoneAppSearchUI search, float width)
    {
        Column Section(string key, params PhoneAppEntry[] apps)
        {
            // Three cells and two gaps fill the width: for 1024, (1024 + 10) / 3 - 10 is about
            // 334.7, and three of those plus 20 give 1024 again.
            var tiles = Grid(3, ((width + Gap) / 3) - Gap, TileHeight, Gap, apps);
            var section = Column(4, Words(key, 18, Theme.Ink2, FontWeight.SemiBold), tiles);
            // The section's node holds the heading and the grid, so the search can hide both at
            // once. The sections are added in the order they are shown, after the heroes.
            search.sections.Add(new(section.Node, apps));
            return section;
        }

        var list = Column(
            Gap,
            Heroes(ui, search),
            Section(
                "phone_section_business",
                ui.contractsApp = Tile("contracts", "contract", Teal, Status.Contracts),
                ui.marketApp = Tile("market", "market", Green, Status.Market),
                ui.portApp = Tile("port", "port", Blue, Status.Port).Counting(Badge.PortArrivals),
                ui.refineryApp = Tile("refinery", "factory", Rust, Status.Refinery),
                ui.researchApp = Tile("research", "research", Violet, Status.Research),
                ui.barrelWarehouseApp = Tile("barrels", "barrel", Blue),
                ui.garageApp = Tile("garage", "garage", Slate, Status.Garage)
            ),
            Section(
                "phone_section_rating",
                ui.leaderboardApp = Tile("networth", "chart", Amber, Status.NetWorth),
                ui.globalLeaderboardApp = Tile("world", "globe", Blue),
                ui.regionApp = Tile("region", "map", Green).Counting(Badge.RegionRewards)
            ),
            Section(
                "phone_section_personal",
                ui.skillsApp = Tile("professions", "star", Amber, Status.Professions),
                ui.wardrobeApp = Tile("wardrobe", "skin", Violet),
                ui.apartmentApp = Tile("apartment", "mail", Teal, Status.Apartment).Counting(Badge.Mail),
                ui.dailyRewardApp = Tile("daily", "gift", Rust).Counting(Badge.DailyReward),
                ui.supportApp = Tile("support", "question", Slate)
            )
        );
        search.scrollRect = PhoneLayout.PaperList(list).Fill();
        // Lies in the same area as the list and starts hidden; the search reaches it through
        // emptyRoot.
        var nothing = Words("phone_search_empty", 22, Theme.Ink2).At(Anchor.Centre).Hidden();
        search.emptyRoot = nothing.Node;
        return Area(search.scrollRect, nothing).Size(0, 0);
    }

    private static Row Heroes(PhonePanelUI ui, PhoneAppSearchUI search)
    {
        // Hero hands back an empty column that already hangs in the card. The variable card is
        // used again for each hero, so the figures must be added before the next call replaces it.
        ui.passportApp = Hero("passport", "person", Slate, PhoneHeroCardUI.CardKind.Passport, Status.None, out var card, out var line);
        line.Verbatim();
        card.Holding(Figure("phone_stat_extracted", out var extracted), Figure("phone_stat_earned", out var earned));
        // Hero has put PhoneHeroCardUI on the entry's node, which is why Get can be relied on
        // here. Only the passport gives its common status line to the card as subtitle.
        ui.passportApp.Get<PhoneHeroCardUI>()!.But(c => (c.subtitleText, c.stat1ValueText, c.stat2ValueText) = (line, extracted, earned));

        ui.warehouseApp = Hero("warehouse", "warehouse", Blue, PhoneHeroCardUI.CardKind.Warehouse, Status.Warehouse, out card, out _);
        card.Holding(Figure("phone_stat_stored", out var stored), Bar(8, Blue, out var fill, Theme.Idle));
        ui.warehouseApp.Get<PhoneHeroCardUI>()!.But(c => (c.stat1ValueText, c.fillImage) = (stored, fill));

        ui.managementApp = Hero("management", "management", Teal, PhoneHeroCardUI.CardKind.Manager, Status.Management, out card, out _);
        card.Holding(Figure("phone_stat_employees", out var staff), Figure("phone_stat_rigs", out var rigs));
        ui.managementApp.Get<PhoneHeroCardUI>()!.But(c => (c.stat1ValueText, c.stat2ValueText) = (staff, rigs));

        ui.missionsApp = Hero("missions", "quest", Amber, PhoneHeroCardUI.CardKind.Missions, Status.Missions, out card, out _);
        // The mission's name gets a label of its own among the figures and becomes the subtitle;
        // the card's status line stays with PhoneAppStatusUI.
        var (mission, progress) = (Ink(18, FontWeight.SemiBold).Wrapping(2), Ink(18, FontWeight.Bold));
        card.Holding(mission, Row(10, Bar(8, Amber, out var done, Theme.Idle).Grow(), progress).Height(28));
        ui.missionsApp.Counting(Badge.MissionsClaimable)
            .Get<PhoneHeroCardUI>()!
            .But(c => (c.subtitleText, c.stat1ValueText, c.fillImage) = (mission, progress, done));

        // The heroes are a search section like the others, but without a heading. The array reads
        // the fields, so all four must be set by now.
        PhoneAppEntry[] heroes = [ui.passportApp, ui.warehouseApp, ui.managementApp, ui.missionsApp];
        var row = Row(Gap, heroes);
        search.sections.Add(new(row.Node, heroes));
        return row;
    }

    /// <summary>
    /// Makes a large card and returns two parts of it for the caller to fill or bind: the column
    /// under the heading and the status line. With zero width and Grow, the four heroes share the
    /// row.
    /// </summary>
    private static PhoneAppEntry Hero(
        string name,
        string icon,
        Color color,
        PhoneHeroCardUI.CardKind kind,
        Status status,
        out Column figures,
        out Label line
    )
    {
        figures = Column(6).Padded(new(16, 4, 16, 0));
        return Entry(name, icon, color, status, figures, out line).Size(0, HeroHeight).Grow().With((PhoneHeroCardUI c) => c.kind = kind);
    }

    /// <summary>
    /// The status line starts hidden on a small tile, also where a status source is given;
    /// PhoneAppStatusUI holds the label and can still reach it.
    /// </summary>
    private static PhoneAppEntry Tile(string name, string icon, Color color, Status status = Status.None) =>
        Entry(name, icon, color, status, null, out var line).But(_ => line.Hidden());

    /// <summary>
    /// Makes the body that both sorts of card share: the sign, the name, the status line and the
    /// lock, all in one head row. What is passed as below goes under the head; small tiles pass
    /// null.
    /// </summary>
    private static PhoneAppEntry Entry(string name, string icon, Color color, Status status, Column? below, out Label line)
    {
        var entry = Area().Named("App " + name).Add<PhoneAppEntry>();
        var sign = Area(Icon(icon, 30).At(Anchor.Centre).Out(out entry.iconImage)).Size(52, 52).On(color, Theme.Corners.Tile);
        entry.labelText = Ink(22, FontWeight.Bold);
        entry.lockHintText = Text("", 16, Color.Black, FontWeight.Bold);
        // A lambda can't capture an out parameter, so the label is kept in a local as well for the
        // status component further down.
        var statusText = line = Note(16).Wrapping(2).But(static text => text.LineHeight = 1.05f);
        // Dimmed with the tile, the reason for its lock must still be readable.
        var padlock = Row(4, Icon("lock", 16, Color.Black), entry.lockHintText).Hidden();
        var head = Row(12, sign, Column(0, entry.labelText, line, padlock).Width(0).Grow()).Padded(new(10, 0)).Height(TileHeight);
        var face = Column(0, head, below).Fill();
        // The card's ground and button are on the entry's own node, while the AlphaGroup is on the
        // face inside it. Dimming a locked app thus fades its contents and not the card.
        entry.button = PhoneLayout.PaperCard(entry.Holding(face));
        (entry.canvasGroup, entry.lockOverlay) = (face.Add<AlphaGroup>(), padlock.Node);
        // An app without a status source gets no status component at all.
        if (status != Status.None)
            entry.Add<PhoneAppStatusUI>(s => (s.source, s.statusText, s.entry) = (status, statusText, entry));
        return entry;
    }

    private static PhoneAppEntry Counting(this PhoneAppEntry entry, Badge source)
    {
        // On the icon: the tile's right end is where an Arabic label begins.
        var badge = CountBadge(out var count).At(Anchor.TopLeft, 2, 2).Hidden();
        // The badge hangs on the entry beside the face, so the face's AlphaGroup doesn't dim it.
        // It starts hidden until there is something to count.
        return entry.Holding(badge).With((PhoneAppBadgeUI b) => (b.source, b.badgeRoot, b.countText) = (source, badge.Node, count));
    }

    /// <summary>
    /// The caption grows and so pushes the value to the right end of the row.
    /// </summary>
    private static Row Figure(string captionKey, out Label value) =>
        Row(8, Words(captionKey, 18, Theme.Ink2).Grow(), Ink(22, FontWeight.Bold).Out(out value)).Height(36);
}
