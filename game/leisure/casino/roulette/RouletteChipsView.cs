/*
 * Lays the chips of a RouletteTable anew at each Rebuild, between Begin and End of one FeltPieces.
 * The player's own stacks come first, spot by spot, then those of each remote player, moved a
 * little aside. PlaceStack turns an amount into a column of chips. The limit on chips runs over
 * the whole pass, so when it is reached the others' stacks are cut before the player's own.
 */
namespace Quarnby;

/// <summary>Stacks everybody's chips on the felt of a roulette table.</summary>
public sealed class RouletteChipsView : Component
{
    private const float DegreesBetweenOwners = 72;

    /// <summary>The board's point (0, 0); x runs to its right and y ahead.</summary>
    public Node? layoutOrigin;
    public Vector2 cellSize = new(0.066f, 0.075f);

    /// <summary>The first is the player's own.</summary>
    public Node[] chipModels = [];
    public float chipThickness = 0.0034f;
    public float liftAboveFelt = 0.002f;
    public int maxChipsPerStack = 6;
    public int maxChipsTotal = 120;

    /// <summary>How far beside the spot's middle the others' stacks stand.</summary>
    public float ownerOffset = 0.02f;

    private FeltPieces Pieces => field ??= new(Node);

    public void Rebuild(RouletteTable table)
    {
        // Returning before Begin leaves the pieces that already lie there untouched.
        if (layoutOrigin.Live is null || !Node.IsActiveInTree)
            return;
        // The plain chip is kept in the array, so it is made once and then serves all owners.
        if (chipModels.Length == 0)
            chipModels = [FeltPieces.PlainChip(chipThickness)];
        Pieces.Begin();
        for (var id = 0; id < RouletteRules.SpotCount; id++)
            PlaceStack(id, table.GetLocalBet(id), chipModels[0], Vector3.Zero);
        for (var slot = 0; slot < table.Remote.Count; slot++)
        {
            var other = table.Remote[slot];
            // Model 0 stays the player's as long as there are others. With four models, actor 7
            // gets 1 + 7 % 3 = 2. Abs is needed because a negative actor would give a negative
            // remainder.
            var model = chipModels[chipModels.Length > 1 ? 1 + (Math.Abs(other.actor) % (chipModels.Length - 1)) : 0];
            // Steps of 72 degrees give five directions round the spot's middle; slot 5 stands
            // where slot 0 does.
            var (sin, cos) = MathF.SinCos(slot * DegreesBetweenOwners * Maths.ToRadians);
            for (var i = 0; i < other.count; i++)
                PlaceStack(other.spotIds[i], other.amounts[i], model, new Vector3(cos, 0, sin) * ownerOffset);
        }
        Pieces.End();
    }

    private void PlaceStack(int spotId, int amount, Node model, Vector3 aside)
    {
        if (amount < 1)
            return;
        var (spot, origin) = (RouletteRules.Spots[spotId], layoutOrigin!);
        // The total is checked for each chip, so the last stack may end short of its height.
        for (var i = 0; i < FeltPieces.StackHeight(amount, maxChipsPerStack) && Pieces.Count < maxChipsTotal; i++)
        {
            var at = new Vector3(cellSize.X * spot.cx, liftAboveFelt + (chipThickness * i), cellSize.Y * spot.cy) + aside;
            Pieces.Lay("Chip", model, origin.ToWorld(at), Maths.Then(model.LocalRotation, origin.Rotation));
        }
    }
}
