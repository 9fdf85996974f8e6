namespace Quarnby;

/// <summary>An end of a machine's belt, where the player's hands come in. It finds its machine above it and its place by itself.</summary>
public abstract class ConveyorPoint : TellingPoint<int>
{
    public WorkstationController? workstation;

    public override InteractionSlot Slot => InteractionSlot.Item;

    public sealed override string PromptText => workstation is null ? Loc.Get(promptText) : base.PromptText;

    protected sealed override int Shown => PromptSignature(workstation!);

    protected abstract bool IsAtBeltStart { get; }

    /// <summary>For the log.</summary>
    protected abstract string MissingMachineWarning { get; }

    protected override void Created()
    {
        workstation ??= Node.GetInParents<WorkstationController>();
        if (workstation is null)
            Log.Warning(MissingMachineWarning, this);
        SnapToBelt();
    }

    public void SnapToBelt()
    {
        if (workstation is { IsConfigured: true })
            Node.Position = workstation.GetInteractionAnchor(IsAtBeltStart);
    }

    /// <summary>Changes with everything that the prompt depends on.</summary>
    protected abstract int PromptSignature(WorkstationController machine);

    protected sealed override string BuildPrompt(int shown) => BuildPrompt(workstation!);

    protected abstract string BuildPrompt(WorkstationController machine);
}
