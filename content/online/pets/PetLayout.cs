/*
 * Lays out what the player sees of pets: the kennel's shop window, the window of the player's own
 * pet, and the HUD button with its offer. The methods only build elements and hand them to
 * KennelPanelUI, PetPanelUI and PetHudButton through their fields; those components bring them to
 * life. ForSale also feeds KennelPlot, so the dogs in the runs are the ones on the cards, in the
 * same order.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The kennel's window, the pet's window and its button.</summary>
internal static class PetLayout
{
    private const float CardWidth = 340,
        CardHeight = 620,
        Gap = 20;

    private static readonly Color PictureGround = Color.Hex("#BFD6DC");

    /// <summary>
    /// Read anew from the catalogue at each enumeration. While there is no catalogue it is empty
    /// rather than an error, so a window built that early would have no cards.
    /// </summary>
    public static IEnumerable<PetData> ForSale => (PetCatalog.Instance?.pets ?? []).Where(static pet => pet.IsForSale);

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Kennel()
    {
        var ui = new Node("KennelPanel").Add<KennelPanelUI>();
        Component?[] cards = [.. ForSale.Select(static pet => ShopCards.Pet(pet).Size(CardWidth, CardHeight))];
        var page = Row(Gap, cards).Padded(Gap).On(Theme.Page);
        // Each card brings one gap, and one more closes the row: four cards give 4 × 360 + 20 =
        // 1460. The cards are counted once, when the window is built.
        var width = (cards.Length * (CardWidth + Gap)) + Gap;
        var window = Window("pet", "pet_kennel_title", page, width, CardHeight + (2 * Gap) + 96, MoneyOwned(), FaqLayout.AskAbout("pet"));
        return ui.Around(window);
    }

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("PetPanel").Add<PetPanelUI>();
        ui.prevPetButton = IconButton("left", 64, ButtonStyle.Glass).Named("PreviousPet").At(Anchor.Left, 12);
        ui.nextPetButton = IconButton("right", 64, ButtonStyle.Glass).Named("NextPet").At(Anchor.Right, 12);
        ui.nameText = Text("", 36, weight: FontWeight.Bold).Centred();
        ui.statusText = Text("", 20, Theme.Text2).Centred().Height(28);
        // The limit comes from PetManager, so that the field and the manager cannot drift apart.
        ui.nameInput = TextInput("pet_rename_placeholder", 356).Named("PetName").But(static t => t.MaxLength = PetManager.LongestName);
        ui.saveButton = Button(ButtonStyle.Accent, "pet_rename_save", height: 56).Named("SavePetName");
        ui.hideButton = Button(ButtonStyle.Neutral, 72, Icon("kennel", 30), Text("", 24, weight: FontWeight.SemiBold).Out(out ui.hideText))
            .Named("HidePet");
        // The arrows are held by the picture itself, so whatever hides pictureRoot, the picture's
        // node, hides them too.
        var picture = DogPicture(300, out ui.iconImage).Holding(ui.prevPetButton, ui.nextPetButton);
        (ui.pictureRoot, ui.letterKeys) = (picture.Node, LetterKeysLayout.For(ui.nameInput).Height(300));
        var body = Column(
            16,
            picture,
            ui.letterKeys,
            Column(0, ui.nameText, ui.statusText),
            Row(12, ui.nameInput, ui.saveButton.Grow()),
            ui.hideButton
        );
        return ui.Around(Window("pet", "pet_panel_title", body.Padded(24), 640, 700));
    }

    // Last in the row: while there is no dog, no gap shows.
    [JoinsButtonRow(200)]
    private static Row HudButton()
    {
        // Stays without a sprite here; PetHudButton gets it as iconImage.
        var head = Picture(44, 44).At(Anchor.Centre).But(static image => image.KeepsAspect = true);
        var button = Pressable(
                Area(Picture(46, 46, PictureGround, Theme.Corners.Tile).At(Anchor.Centre), head).Size(56, 56),
                ButtonStyle.Glass
            )
            .Named("PetButton");
        var (accept, dismiss) = (IconButton("buy", style: ButtonStyle.Accent), IconButton("cross", style: ButtonStyle.Glass));
        var offer = Row(12, accept.Named("OpenPetOffer"), dismiss.Named("ClosePetOffer")).WithCardKeys(accept, dismiss).Hidden();
        var shown = Row(12, button, offer).Hidden();
        // The component sits on this outer row, which is not hidden; only the row inside it is. So
        // it stays active while there is nothing to show, and can bring the button back.
        return Row(0, shown)
            .Named("PetHud")
            .With(
                (PetHudButton ui) =>
                {
                    (ui.visualRoot, ui.button, ui.iconImage) = (shown.Node, button, head);
                    (ui.offerRoot, ui.acceptButton, ui.dismissButton) = (offer.Node, accept, dismiss);
                }
            );
    }

    /// <summary>
    /// Finds the HUD button by its node name, so "PetButton" must stay the same here and in
    /// HudButton.
    /// </summary>
    [JoinsStrip(StripPlace.Pet)]
    private static StripEntry InStrip() => StripEntry.ForHudButton("pet", "pet_panel_title", "PetButton");

    private static Rectangle DogPicture(float height, out Image dog)
    {
        // Its own size is zero because Fill stretches it to the area, less a margin of 12; the
        // aspect is kept so that the dog is not distorted.
        dog = Picture(0, 0).Fill(12).But(static image => image.KeepsAspect = true);
        return Area(dog).Height(height).On(PictureGround, Theme.Corners.Button);
    }
}
