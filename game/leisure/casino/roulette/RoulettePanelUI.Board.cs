/*
 * Draws the betting board: lit cells, preview chip, stakes, buttons and the marks of other
 * players. Point keeps the spot under the pointer in _pointed, and RefreshHighlight makes the lit
 * cells, the odds text and the preview from it and from _litNumber. RefreshBets writes the
 * player's amounts and then sets the buttons, while RefreshRemote does the others' part. The spots
 * array is read by spot id, so its order has to match RouletteRules.Spots.
 */
namespace Quarnby;

// The board and the buttons below it.
public sealed partial class RoulettePanelUI
{
    private const int FirstSelected = 17,
        MostBetweenFields = 3;

    public Node playGroup = null!;

    /// <summary>Most spots are invisible: this shows where a chip would lie, and the text what it would cover and pay.</summary>
    public Rectangle previewChip = null!;
    public Label oddsText = null!,
        totalText = null!,
        playersText = null!,
        spinLabel = null!;
    public Color spinEnabledColor = new(0.16f, 0.5f, 0.46f, 0.95f),
        spinReadyColor = new(0.85f, 0.62f, 0.12f);

    /// <summary>
    /// Counts players on each spot, not chips. The array is kept and cleared for each refresh.
    /// </summary>
    private readonly int[] _remoteCounts = new int[RouletteRules.SpotCount];
    private RouletteSpotUI? _pointed;

    /// <summary>Whose cells shine, or −1. They do until the next round begins, for the wheel hides the board during the payout.</summary>
    private int _litNumber = -1;
    /// <summary>
    /// The first brings a gamepad player back to the same place after the spin; the second is where
    /// GoByWholeFields last stopped.
    /// </summary>
    private Control? _selectedBeforeSpin,
        _halted;

    private bool CanAct => Table is { BetsOpen: true, LocalTotal: > 0 };

    private static string OddsOf(RouletteSpot spot)
    {
        // Only inside bets list their numbers, in rising order; the others show the odds alone.
        var covered = spot.inside ? string.Join(", ", spot.numbers.Order()) : null;
        var odds = Loc.Get("roulette_odds_fmt", $"{spot.payout}:1");
        return covered is null ? odds : Loc.Line($"{covered}  ·  {odds}");
    }

    private void ShowBoard(bool isShown)
    {
        // Read before the group is switched off, and only when it was on, so hiding it twice
        // doesn't overwrite the remembered control.
        if (!isShown && playGroup.IsActive)
            _selectedBeforeSpin = Interface.Selected;
        playGroup.IsActive = isShown;
        backdrop.Color = isShown ? feltColor : feltColor.WithAlpha(0);
        // Only a gamepad needs a selected control to start from. If the remembered one is gone,
        // the spot with id 17 takes its place.
        if (isShown && Interface.Selected is null && Input.Device == InputDevice.Gamepad)
            StartKeysAt(_selectedBeforeSpin.Live ?? spots[FirstSelected].Button);
    }

    /// <summary>The stick is quick. Only the cross halts between fields too, where a chip covers several numbers.</summary>
    private void GoByWholeFields()
    {
        // The same selection as last time means no move was made, so the skipping runs once for
        // each move.
        if (Interface.Selected == _halted)
            return;
        // A stick pushed to either side moves on until a whole cell is selected. The limit of
        // three ends the loop even where a move leads nowhere, as at an edge. With the cross both
        // axes are 0, and each spot is a halt.
        if (Input.Axis(InputAxis.GamepadLeftX) != 0 || Input.Axis(InputAxis.GamepadLeftY) != 0)
            for (var steps = 0; steps < MostBetweenFields && IsBetweenFields(Interface.Selected); steps++)
                Interface.MoveSelection(Input.HeldDirection);
        _halted = Interface.Selected;
    }

    /// <summary>
    /// A control outside the spots, such as a button, is not between fields, so the skipping stops
    /// there.
    /// </summary>
    private static bool IsBetweenFields(Control? selected) =>
        selected?.Node.GetInParents<RouletteSpotUI>() is { } spot && !RouletteRules.Spots[spot.SpotId].isCell;

    private void Point(RouletteSpotUI spot)
    {
        // Going from one spot to the next, the new one may report before the old one is left. The
        // late report of the old spot is ignored then, as it no longer equals _pointed.
        if (spot.IsPointedAt || spot == _pointed)
            _pointed = spot.IsPointedAt ? spot : null;
        if (IsOpen)
            RefreshHighlight();
    }

    private void RefreshHighlight()
    {
        var pointed = _pointed is null ? null : RouletteRules.Spots[_pointed.SpotId];
        foreach (var spot in RouletteRules.Spots.Where(static spot => spot.isCell))
        {
            var hasWon = RouletteRules.Covers(spot, _litNumber);
            // An outside cell lights up only when it is pointed at itself. An inside cell also
            // does when the pointed spot covers it; its id serves as its number. The winning
            // colour goes before the pointer's.
            var isCovered = spot == pointed || (spot.inside && RouletteRules.Covers(pointed, spot.id));
            spots[spot.id].SetHighlight(hasWon || isCovered, hasWon ? winColor : Color.Lerp(spots[spot.id].BaseColor, Color.White, 0.3f));
            spots[spot.id].label?.Color = hasWon ? ChipButton.DarkInk : Theme.Text;
        }
        oddsText.Text = pointed is null ? "" : OddsOf(pointed);
        previewChip.Node.IsActive = pointed is not null;
        // Both anchors get the same point, the middle of the spot's area, so the chip lies centred
        // and isn't stretched to it.
        if (_pointed?.Node.Rect is { } area)
            previewChip.AnchorMin = previewChip.AnchorMax = (area.AnchorMin + area.AnchorMax) / 2;
    }

    private void RefreshBets()
    {
        foreach (var spot in spots)
            spot.SetAmount(Table.GetLocalBet(spot.SpotId));
        totalText.Text = Loc.GetOr("roulette_total_fmt", "Ставка: {0}", Amount(Table.LocalTotal));
        RefreshButtons();
    }

    private void RefreshButtons()
    {
        // These four need a bet on the board, while rebet needs an empty one and bets from the
        // last round, so they are never open together with it.
        undoButton.IsInteractable = clearButton.IsInteractable = doubleButton.IsInteractable = spinButton.IsInteractable = CanAct;
        rebetButton.IsInteractable = Table is { BetsOpen: true, LocalTotal: 0, HasLastRoundBets: true };
        spinLabel.Text = Table.IsReady ? Loc.GetOr("roulette_btn_ready", "Готов!") : Loc.GetOr("roulette_btn_spin", "Крутить");
        spinButton.BaseColor = Table.IsReady ? spinReadyColor : spinEnabledColor;
    }

    private void RefreshRemote()
    {
        Array.Clear(_remoteCounts);
        List<string> entries = [];
        foreach (var other in Table.Remote.Where(static other => other.total > 0))
        {
            // Only the first count entries of spotIds are in use.
            foreach (var id in other.spotIds.AsSpan(0, other.count))
                _remoteCounts[id]++;
            var mark = other.ready ? " " + Loc.GetOr("roulette_ready_mark", "(готов)") : "";
            entries.Add($"{other.nick} {CompactMoney(other.total)}{mark}");
        }
        // Spots with a count of 0 are set too, which takes away marks of bets that are gone.
        foreach (var spot in spots)
            spot.SetRemoteCount(_remoteCounts[spot.SpotId]);
        // With nobody else betting, an online table says that the player is alone, and an offline
        // one shows nothing.
        playersText.Text =
            entries.Count > 0 ? Loc.GetOr("roulette_players_fmt", "За столом: {0}", Loc.Join("   ", entries))
            : Table.IsOnline ? Loc.GetOr("roulette_players_none", "За столом пока только вы")
            : "";
    }
}
