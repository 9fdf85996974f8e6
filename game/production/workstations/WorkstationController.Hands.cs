/*
 * Handles the exchange between a carrying player and the belt. EvaluateInput finds the first
 * reason against laying a pack and the recipe it would serve; TryPutFromHands goes on only if the
 * answer is Ready. TryTakeOutputToHands hands over the front product. GiveBack returns packs that
 * the machine can't keep, and _paidFor remembers by type how many of those have earned their
 * experience already.
 */
namespace Quarnby;

// What the player lays on the belt, takes from it and gets back.
public sealed partial class WorkstationController
{
    private const int PutExp = 2;
    private const float DropHeight = 0.5f;

    /// <summary>What the machine says to that which the hands hold.</summary>
    public enum InputState
    {
        NotConfigured,
        EmptyHands,
        WrongCargo,
        Locked,
        BeltFull,
        Ready,

        /// <summary>The coming cycle has enough of it.</summary>
        NotNeeded,
    }

    public ResourceType HintInputResource =>
        TryGetFirstMissing(SelectedRecipe, out var missing) ? missing : SelectedRecipe?.PrimaryInput ?? ResourceType.Log;

    /// <summary>Packs that were given back: laying them again teaches nothing.</summary>
    private readonly ResourceCounts _paidFor = new();

    /// <summary>
    /// The first check that fails decides. The recipe is set from Locked on and null for the
    /// answers before it.
    /// </summary>
    public InputState EvaluateInput(PlayerCarry? carry, out WorkstationRecipe? recipe)
    {
        recipe = null;
        if (!IsConfigured || RecipeCount == 0)
            return InputState.NotConfigured;
        if (carry is not { HasCargo: true })
            return InputState.EmptyHands;
        if (carry.CarriedPack is not { } pack || (recipe = FindRecipeForInput(pack.CargoType)) is null)
            return InputState.WrongCargo;
        if (!IsRecipeUnlocked(recipe))
            return InputState.Locked;
        if (GetMissing(recipe, pack.CargoType) < 1)
            return InputState.NotNeeded;
        // The start is taken until the last pack is a full spacing along: at 0.9, one that has
        // gone 0.5 still blocks it.
        var isTaken = InputCount >= InputCapacity || (InputCount > 0 && _inputs[^1].Travelled < packSpacing);
        return isTaken ? InputState.BeltFull : InputState.Ready;
    }

    public int GetQueuedCount(ResourceType type)
    {
        var packs = 0;
        foreach (var item in _inputs)
            packs += item.Type == type ? 1 : 0;
        return packs;
    }

    /// <summary>What the coming cycle still lacks; below 0 if there is more.</summary>
    public int GetMissing(WorkstationRecipe? recipe, ResourceType type) =>
        recipe?.RequiredAmount(type) is > 0 and var required ? required - GetBufferCount(type) - GetQueuedCount(type) : 0;

    public bool TryGetFirstMissing(WorkstationRecipe? recipe, out ResourceType missing)
    {
        for (var i = 0; i < recipe?.InputCount; i++)
        {
            recipe.GetInput(i, out missing, out _);
            // Packs in the buffer and on the way both count: a recipe that needs 2, with 1 of
            // each, lacks nothing.
            if (GetMissing(recipe, missing) > 0)
                return true;
        }
        missing = ResourceType.Log;
        return false;
    }

    public bool TryPutFromHands(PlayerCarry? carry)
    {
        // The hands are emptied only after Ready, so a refusal leaves them as they were.
        if (EvaluateInput(carry, out var recipe) != InputState.Ready || carry!.TakeCarriedPack() is not { } pack)
            return false;
        var type = pack.CargoType;
        // Simulate works only on a chosen recipe, so the first pack on a machine without one
        // settles the choice here.
        SetSelectedRecipe(recipe!);
        pack.Node.GetInChildren<ModelGlide>(evenInactive: true)?.Begin();
        _inputs.Add(PutOnBelt(pack, 0));
        OnInputAccepted.Raise(this, type);
        PlaySfx(putSfxId, "pack_load", StartPos);
        // Take answers 0 if no returned pack of this type is on record, and only then is
        // experience due.
        if (_paidFor.Take(type, 1) == 0)
            PlayerLevelSystem.Instance?.AddExp(PutExp, type);
        AnnounceChange();
        return true;
    }

    public bool TryTakeOutputToHands(PlayerCarry? carry)
    {
        if (carry is not { HasCargo: false } || !HasTakeableOutput)
            return false;
        var pack = _outputs[0].Pack.Live;
        // The slot is freed whatever becomes of the pack. One that the hands refuse is dropped at
        // the belt's end and still counts as taken; one that is no longer live gives false.
        _outputs.RemoveAt(0);
        pack?.EnsureWorldPickable();
        if (pack is not null && !carry.TryPickUpPack(pack))
            Release(pack, EndPos + new Vector3(0, DropHeight, 0));
        AnnounceChange();
        return pack is not null;
    }

    private void AnnounceChange()
    {
        // Frame does nothing while the machine sleeps, so a new pack or a freed slot has to wake
        // it.
        WakeSimulation();
        OnStateChanged.Raise();
        RequestSave();
    }

    /// <summary>Into the warehouse. What that can't hold is stacked at the belt's start.</summary>
    private void GiveBack(ResourceType type, int packs)
    {
        // Without a warehouse, all of them are left over and get stacked.
        var left = packs - (ResourceWarehouse.Instance?.AddResource(type, packs) ?? 0);
        for (; left > 0 && CreatePack(type) is { } pack; left--)
        {
            pack.MarkHaulExpSpent();
            Release(pack, StartPos + new Vector3(0, left * DropHeight, 0));
        }
    }

    private static void Release(CargoPack pack, Vector3 position)
    {
        Carrying.Lift(pack.Node);
        pack.Node.Position = position;
        pack.DetachFromCargo();
    }
}
