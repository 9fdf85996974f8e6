namespace Quarnby;

/// <summary>Lays a table's cards and stakes out on the felt. Offsets are metres to the origin's right and ahead.</summary>
public sealed class BlackjackCardsView : Component
{
    public Node? layoutOrigin;
    public Vector2 dealerOffset = new(0, 0.22f);
    public Vector2 playerOffset = new(0, -0.16f);
    public float handSpread = 0.26f;

    /// <summary>From a hand to its chips.</summary>
    public Vector2 betOffset = new(0, -0.11f);

    /// <summary>By card.</summary>
    public Node?[] cardPrefabs = [];
    public Node? faceDownPrefab;
    public Vector3 faceUpEuler = new(180, 0, 0);
    public Vector3 faceDownEuler = new(180, 0, -180);
    public float cardYaw;
    public float cardStep = 0.045f;
    public float cardRowShift = 0.012f;
    public float cardThickness = 0.0008f;
    public float liftAboveFelt = 0.002f;
    public Vector2 fallbackCardSize = new(0.063f, 0.088f);
    public Node? chipPrefab;

    /// <summary>By chip to choose from. A stack has the colour of the largest one that is in it.</summary>
    public Node[] chipPrefabs = [];
    public float chipThickness = 0.0034f;
    public int maxChipsPerStack = 8;

    private FeltPieces Pieces => field ??= new(Node);
    private Node FallbackCard =>
        field ??= FeltPieces.Plain(
            "CardTemplate (auto)",
            kit => kit.Box(default, new(fallbackCardSize.X, cardThickness, fallbackCardSize.Y), new(Color.White), 0)
        );

    public void Rebuild(BlackjackTable table)
    {
        if (layoutOrigin.Live is null || !Node.IsActiveInTree)
            return;
        Pieces.Begin();
        PlaceRow(table.DealerCards, dealerOffset, faceDown: table.HoleHidden ? 1 : -1);
        for (var i = 0; i < table.HandCount; i++)
        {
            var hand = table.GetHand(i)!;
            var centre = playerOffset + new Vector2((i - ((table.HandCount - 1) / 2f)) * handSpread, 0);
            PlaceRow(hand.cards, centre, faceDown: -1);
            if (!table.RoundShown)
                PlaceChips(centre, hand.stake);
        }
        PlaceChips(playerOffset, table.Bet);
        Pieces.End();
    }

    private void PlaceRow(IReadOnlyList<int> cards, Vector2 centre, int faceDown)
    {
        for (var i = 0; i < cards.Count; i++)
        {
            var back = i == faceDown ? faceDownPrefab : null;
            if ((back ?? FaceOf(cards[i])) is not { } template)
                continue;
            var turn = back?.LocalRotation ?? Maths.FromAngles(i == faceDown ? faceDownEuler : faceUpEuler);
            var along = new Vector2((i - ((cards.Count - 1) / 2f)) * cardStep, cardRowShift * i);
            Lay("Card", template, centre + along, cardThickness * i, Maths.Then(turn, Maths.Yaw(cardYaw)));
        }
    }

    private Node? FaceOf(int card) =>
        Array.TrueForAll(cardPrefabs, static face => face is null) ? FallbackCard : cardPrefabs.ElementAtOrDefault(card);

    private void PlaceChips(Vector2 hand, int amount)
    {
        if (amount < 1)
            return;
        var largest = Array.FindLastIndex(CasinoManager.Instance?.ChipValues ?? [], value => value <= amount);
        var chip = chipPrefabs.ElementAtOrDefault(largest) ?? (chipPrefab ??= FeltPieces.PlainChip(chipThickness));
        for (var i = 0; i < FeltPieces.StackHeight(amount, maxChipsPerStack); i++)
            Lay("Chip", chip, hand + betOffset, chipThickness * i, chip.LocalRotation);
    }

    private void Lay(string name, Node template, Vector2 at, float height, Quaternion turn) =>
        Pieces.Lay(name, template, layoutOrigin!.ToWorld(new(at.X, liftAboveFelt + height, at.Y)), Maths.Then(turn, layoutOrigin.Rotation));
}
