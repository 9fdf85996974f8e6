/*
 * Saves and restores the goods that lie free in the world or are held by the local player.
 * FindLooseGoods decides what belongs here for both directions: loading destroys just what saving
 * would look at, then builds copies from the records.
 */
namespace Quarnby;

// What lies around and what the player holds.
// Goods in vehicles, barrels beside their rig and a zone's packs are counted there.
public sealed partial class SaveManager
{
    /// <summary>
    /// Stored as the type of whatever is no CargoPack, so it must never equal a ResourceType value
    /// in use.
    /// </summary>
    private const int Canister = -1;

    private static void ApplyLooseGoods(SaveData data)
    {
        // Without this, goods already in the world would stand beside their restored copies.
        foreach (var thing in FindLooseGoods())
            thing.Node.Destroy();
        foreach (var saved in data.looseGoods)
        {
            var template =
                saved.resourceTypeInt == Canister
                    ? Resources.Load<Node>("Cargo/Canister")
                    : CargoPackCatalog.Instance.GetPrefab((ResourceType)saved.resourceTypeInt);
            // A position outside the world is not used: the copy starts at zero and is then laid
            // near the player, as held goods are.
            var isLost = !IsInWorld(saved.position);
            if (
                template?.Copy(position: isLost ? Vector3.Zero : OnGround(saved.position), rotation: saved.rotation).Get<Haulable>()
                is not { } thing
            )
                continue;
            // The record does not say whether the experience was given, so each restored thing
            // counts as spent.
            thing.MarkHaulExpSpent();
            if (saved.wasHeld || isLost)
                PlayerInteraction.FindLocalCarry()?.LayNearby(thing);
        }
    }

    private static void CollectLooseGoods(SaveData data) =>
        data.looseGoods = [
            .. FindLooseGoods()
                .Where(static thing => !GoesBackToPier(thing))
                .Select(static thing => new LooseGoodsSaveData
                {
                    resourceTypeInt = thing is CargoPack pack ? (int)pack.CargoType : Canister,
                    wasHeld = IsHeld(thing),
                    position = thing.Node.Position,
                    rotation = thing.Node.Rotation,
                }),
        ];

    /// <summary>
    /// Being held comes first: a barrel with a SourceRig is left out on the ground but included in
    /// the hands.
    /// </summary>
    private static List<Haulable> FindLooseGoods() =>
        Scenes.FindAll<Haulable>(fits: static thing => IsHeld(thing) || (thing.Node.Parent is null && !IsCountedElsewhere(thing)));

    private static bool IsCountedElsewhere(Haulable thing) =>
        thing is OilBarrel { SourceRig: not null } || thing.Get<HarvestPackInteractable>() is { IsSavedByZone: true };

    /// <summary>An import in the hands is saved with the pier's stock.</summary>
    private static bool GoesBackToPier(Haulable thing) =>
        thing == PlayerInteraction.FindLocalCarry()?.CarriedPack && PortTradeManager.Instance?.ResolveCarriedImport(out _) is not null;

    private static bool IsHeld(Haulable thing) => PlayerInteraction.Local is { } player && thing.Node.IsBelow(player.Node);
}
