/*
 * Offers the petting prompt while the cooldown is over and the PetFollower above this node is
 * local, visible and not digging; Interact restarts the cooldown, lets the dog react, then poses
 * the player.
 */
namespace Quarnby;

/// <summary>Petting one's own dog. It gives way to everything else in reach.</summary>
public sealed class PetInteractable : Interactable
{
    public float petCooldownSeconds = 4;

    private double _nextPetAt;

    public override string PromptText => Loc.GetOr("pet_prompt_pet", "Погладить");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Pet);
    public override int FocusPriority => -100;
    public override bool IsAvailable =>
        IsEnabled && Time.Now >= _nextPetAt && Follower is { IsLocal: true, IsBusyDigging: false, IsHidden: false };

    private PetFollower? Follower => field ??= Node.GetInParents<PetFollower>();

    public override void Interact(PlayerInteraction player)
    {
        _nextPetAt = Time.Now + petCooldownSeconds;
        Follower?.OnPetted();
        // The dog has reacted by now; only a player with empty hands also bends down.
        if (player.Carry is not { HasCargo: false } hands)
            return;
        hands.Face(Node.Position);
        hands.BendDown("PetDog", 0);
    }
}
