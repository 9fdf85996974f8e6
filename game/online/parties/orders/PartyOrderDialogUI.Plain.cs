using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class PartyOrderDialogUI
{
    private const float OfferRowHeight = 128,
        RequirementRowHeight = 44,
        ContribRowHeight = 44,
        ListSpacing = 8,
        PageWidth = 948;

    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static PartyOrderDialogUI? Ensure() =>
        Instance ?? Plain.OnHud<PartyOrderDialogUI>("PartyOrderDialog", static ui => ui.BuildFallback());

    private void BuildFallback()
    {
        var card = Plain.Window(this, 1000, 960);
        nameText = window.title.Place(166, 22, 734, 48);
        CreateAvatar("Portrait", card, 120, PartyManager.PartyColor, out portrait).Place(26, 22, 120, 120);
        Plain.Text("Tag", card, 20, PartyManager.PartyColor).AsHeading().Saying("party_order_tag").Place(166, 70, 734, 30);
        introText = Plain.Text("Intro", card, 22, TextSub, Anchor.TopLeft).Wrapping().Place(166, 102, 804, 54);
        (noPartyRoot, offersRoot) = (Page("NoPartyRoot"), Page("OffersRoot"));
        (activeRoot, elsewhereRoot) = (Page("ActiveRoot"), Page("ElsewhereRoot"));
        Plain.Text("Text", noPartyRoot, 26, TextMain, Anchor.TopLeft).Wrapping().Saying("party_order_no_party_hint").Fill();
        elsewhereText = Plain.Text("Text", elsewhereRoot, 26, TextMain, Anchor.TopLeft).Wrapping().Fill();
        Heading(offersRoot, 0).Saying("party_order_offers");
        offerRows = new(PlainOffer(ListIn(offersRoot, 40, 554)));
        BuildActivePage();
        stateText = Plain.Text("State", card, 22, TextSub, Anchor.Centre).Place(26, 780, PageWidth, 40);
        laterButton = Plain.Button("Later", card, ButtonNeutral, 26, out var laterLabel).Place(26, 836, 220, 84);
        laterLabel.Saying("party_order_later");
        cancelButton = Plain.Button("Cancel", card, ButtonDanger, 24, out var cancelLabel).Place(262, 836, 260, 84);
        cancelLabel.Saying("party_order_cancel");
        deliverButton = Plain.Button("Deliver", card, ButtonAccent, 26, out deliverLabel).Place(574, 836, 400, 84);

        Node Page(string name) => CreateRect(name, card).Place(26, 166, PageWidth, 594).Node;
    }

    private void BuildActivePage()
    {
        requirementsLabel = Heading(activeRoot, 0);
        requirementRows = new(PlainRequirement(ListIn(activeRoot, 40, 200)));
        Heading(activeRoot, 256).Saying("party_order_contrib");
        contribHeaderRoot = CreateRect("Header", activeRoot).Place(0, 294, PageWidth, 26).Node;
        var (member, units, share, money) = Cells(contribHeaderRoot, 18, 26, TextSub);
        member.Saying("party_order_col_member");
        units.Saying("party_order_col_units");
        share.Saying("party_order_col_share");
        money.Saying("party_order_col_money");
        contribRows = new(PlainContribution(ListIn(activeRoot, 324, 200)));
        poolText = Plain.Text("Pool", activeRoot, 22, Gold).Place(0, 558, PageWidth, 36);
    }

    private static Label Heading(Node page, float top) => Plain.Text("Label", page, 20, TextSub).AsHeading().Place(0, top, PageWidth, 34);

    private static Node ListIn(Node page, float top, float height) =>
        Plain.List(CreateImage("List", page, Color.Clear, raycast: true).Place(0, top, PageWidth, height).Node, ListSpacing);

    private static (Label, Label, Label, Label) Cells(Node line, float size, float height, Color color)
    {
        return (Cell(0.04f, 0.46f, Anchor.Left), Cell(0.46f, 0.62f), Cell(0.62f, 0.78f), Cell(0.78f, 0.98f));

        Label Cell(float from, float to, Anchor align = Anchor.Right) =>
            Plain.Text("Cell", line, size, color, align).Place(from * PageWidth, 0, (to - from) * PageWidth, height);
    }

    private static PartyOrderOfferRowUI PlainOffer(Node list)
    {
        var line = Plain.Plate("Offer", list, CardColor).Height(OfferRowHeight).Node;
        var row = line.Add<PartyOrderOfferRowUI>();
        row.titleText = Plain.Text("Title", line, 28, TextMain).Bold().Place(16, 8, 632, 44);
        row.requirementsText = Plain.Text("Requirements", line, 22, TextSub).Place(16, 52, 632, 34);
        row.rewardText = Plain.Text("Reward", line, 22, Gold).Place(16, 86, 632, 34);
        row.takeButton = Plain.Button("Take", line, ButtonAccent, 24, out row.takeLabel).Place(668, 28, 264, 72);
        return row;
    }

    private static PartyOrderRequirementRowUI PlainRequirement(Node list)
    {
        var line = CreateRect("Requirement", list).Height(RequirementRowHeight).Node;
        var row = line.Add<PartyOrderRequirementRowUI>();
        row.icon = Plain.Icon(line).Place(4, 5, 34, 34);
        row.nameText = Plain.Text("Name", line, 24, TextMain).Place(48, 0, 190, RequirementRowHeight);
        row.barFill = Plain.FillOf(Plain.Plate("Bar", line, BarTrack).Place(250, 11, 568, 22), "Fill", PartyManager.PartyColor);
        row.countText = Plain.Text("Count", line, 24, TextMain, Anchor.Right).Place(828, 0, 120, RequirementRowHeight);
        return row;
    }

    private static PartyOrderContribRowUI PlainContribution(Node list)
    {
        var ground = Plain.Plate("Contribution", list, CardColor).Height(ContribRowHeight);
        var row = ground.Add<PartyOrderContribRowUI>();
        row.background = ground;
        row.swatch = CreateImage("Swatch", ground.Node, Color.White, raycast: false, PartyUiSprites.Circle).Place(10, 13, 18, 18);
        (row.nameText, row.unitsText, row.shareText, row.moneyText) = Cells(ground.Node, 22, ContribRowHeight, TextMain);
        row.moneyText.Color = Gold;
        return row;
    }
}
