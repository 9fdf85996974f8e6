namespace Quarnby;

/// <summary>An end of a machine's belt, where the player's hands come in. It finds its machine above it and its place by itself.</summary>
public abstract class ConveyorPoint : Interactable
{
    private const int NothingCached = int.MinValue;

    public WorkstationController? workstation;

    public override InteractionSlot Slot => InteractionSlot.Item;

    public sealed override string PromptText
    {
        get
        {
            if (workstation is not { } machine)
                return base.PromptText;
            if (PromptSignature(machine) is var signature && signature != _promptSignature)
                (_promptSignature, _promptCache) = (signature, BuildPrompt(machine));
            return _promptCache;
        }
    }

    protected abstract bool IsAtBeltStart { get; }

    /// <summary>For the log.</summary>
    protected abstract string MissingMachineWarning { get; }

    private int _promptSignature = NothingCached;
    private string _promptCache = "";

    protected override void Created()
    {
        workstation ??= Node.GetInParents<WorkstationController>();
        if (workstation is null)
            Log.Warning(MissingMachineWarning, this);
        SnapToBelt();
    }

    protected override void Activated()
    {
        InvalidatePrompt();
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, InvalidatePrompt);
    }

    public void InvalidatePrompt() => _promptSignature = NothingCached;

    public void SnapToBelt()
    {
        if (workstation is { IsConfigured: true })
            Node.Position = workstation.GetInteractionAnchor(IsAtBeltStart);
    }

    /// <summary>Changes with everything that the prompt depends on.</summary>
    protected abstract int PromptSignature(WorkstationController machine);

    protected abstract string BuildPrompt(WorkstationController machine);
}
