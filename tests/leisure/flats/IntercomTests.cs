/*
 * Brings residents, guests and owners together at the intercom, by gamepad and with several
 * players in one meeting. Code inside Do or Ask runs as the other player, so Panel, Decor and
 * ApartmentSession mean hers there and the owner's outside. What one player does reaches the other
 * only as time is run, so a Run stands between an act and the check of its effect.
 */
using Quarnby.Staging;
using static Quarnby.Tests.FlatPlay;
using static Quarnby.Tests.FurniturePlay;

namespace Quarnby.Tests;

/// <summary>What neighbours do together, from the house's door.</summary>
public sealed class IntercomTests
{
    private static ApartmentPanelUI Panel => ApartmentPanelUI.Instance!;
    /// <summary>
    /// Gives 0 when nothing usable is selected or the selection lies outside the residents' rows.
    /// </summary>
    private static int SelectedUnit =>
        Interface.Selected is { IsUsable: true } control ? control.Node.GetInParents<ApartmentResidentRowUI>()?.Unit ?? 0 : 0;

    [Fact]
    public void A_gamepad_reaches_residents_beyond_empty_floors_and_goes_up_a_row_with_each_press()
    {
        using var stage = ReadyToBuy();
        foreach (var unit in Enumerable.Range(40, 12).Append(20))
            stage.PutUp(unit, new() { o = $"user{unit}" });
        Flats.RefreshUnits(force: true);
        stage.TravelByGamepad();
        stage.WalkToIntercom();
        stage.PressAll(Key.GamepadWest);

        PressUntil(Key.GamepadDown, 20);
        PressUntil(Key.GamepadDown, 51);
        // Eleven presses for eleven units: no row may be skipped or take two.
        for (var unit = 50; unit >= 40; unit--)
        {
            stage.PressAll(Key.GamepadUp);
            Assert.Equal(unit, SelectedUnit);
        }
        stage.PressAll([.. Enumerable.Repeat(Key.GamepadUp, 25)]);
        PressUntil(Key.GamepadDown, 20);
        stage.PressAll(Key.GamepadSouth);

        Assert.Contains(Loc.Get("apt_row_unit_fmt", 20), MailPlay.Compose.toText.Text);

        void PressUntil(Key key, int unit)
        {
            // The limit of 40 presses turns an unreachable row into a failed assertion instead of
            // an endless loop.
            for (var presses = 0; presses < 40 && SelectedUnit != unit; presses++)
            {
                stage.Press(key);
                stage.RunFrames(2);
            }
            Assert.Equal(unit, SelectedUnit);
        }
    }

    [Fact]
    public void A_guest_types_the_code_by_gamepad_and_sees_new_furniture_only_at_the_owners_word()
    {
        using var stage = AsOwner();
        var (vera, code) = (stage.Meet("Vera"), Flats.DoorCode);
        stage.GoHome();
        vera.Do(hers =>
        {
            hers.TravelByGamepad();
            hers.WalkToIntercom();
            hers.PressAll(Key.GamepadWest);
            hers.SelectByGamepad(Panel.codeInput);
            hers.PressAll(Key.GamepadSouth);
            foreach (var letter in code)
            {
                // The letter keys stand in the order of DoorCodeAlphabet, so a letter's place in
                // it is its key's index.
                hers.SelectByGamepad(Panel.letterKeys!.letters[ApartmentManager.DoorCodeAlphabet.IndexOf(letter)]);
                hers.PressAll(Key.GamepadSouth);
            }
            hers.Press(Key.GamepadSouth);
            hers.Run(2);
            Assert.Equal((true, false), (ApartmentSession.IsGuest, Panel.IsOpen));
        });

        // Two pieces are written to the server without a word from the owner. Had Vera obeyed
        // Eve's event, she would have counted 2 instead of 0.
        ApartmentService.WriteDecor("101:0:8:2:0;101:0:9:2:0;", 1, 2, 0);
        var eve = stage.Meeting.AddScripted("Eve");
        stage.Run(0.2);
        Assert.Equal(2, Rooms.Others.Count);
        eve.Raise(ApartmentInviteManager.EvtDecorChanged, null, vera.ActorNumber);
        stage.Run(0.5);
        Assert.Equal(0, vera.Ask(static () => Decor.PlacedCount));

        Wallet.SetMoney(Price);
        stage.Furnish();
        Put(FurnitureCatalog.Instance!.GetByNo(101)!.itemId, 8, 2);
        stage.Press(Key.B);
        stage.Run(1);
        // The owner's own change is followed: Vera now sees his one piece, not the two written
        // before.
        Assert.Equal(1, vera.Ask(static () => Decor.PlacedCount));
    }

    [Fact]
    public void The_intercom_closes_when_a_guests_answer_takes_the_owner_in()
    {
        using var stage = AsOwner();
        var vera = stage.Meet("Vera");
        stage.WalkToIntercom();
        stage.Press(Key.E);
        stage.Run(0.3);
        stage.Tap("TabMine");
        stage.Run(0.3);
        stage.Tap("Invite");
        stage.Run(0.6);
        stage.Tap("Visit");
        // Closed and opened again, so that the panel is open when the answer comes and has to be
        // closed by it.
        stage.PressAll(Key.Escape, Key.E);
        Assert.True(Panel.IsOpen);

        vera.Do(static hers => hers.Press(Key.Y));
        stage.Run(2);

        Assert.Equal((true, false), (ApartmentSession.IsOwner, Panel.IsOpen));
    }
}
