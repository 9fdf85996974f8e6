namespace Quarnby;

/// <summary>A bay of the factory.</summary>
public abstract class MiniFactoryZone : PackTransferBay
{
    public MiniFactoryController? factory;

    /// <summary>Seconds after each pack.</summary>
    public float packDelay;

    protected override void Created()
    {
        base.Created();
        factory ??= Node.GetInParents<MiniFactoryController>();
    }

    protected override void Activated()
    {
        base.Activated();
        WhileActive.Listen(factory?.OnStateChanged, MarkDirty);
    }

    protected override void Frame()
    {
        if (factory is not null)
            base.Frame();
    }

    protected sealed override void Refresh() => Refresh(factory!);

    protected abstract void Refresh(MiniFactoryController stocks);

    protected void StartTransfer(Func<bool> movePack) => StartTransfer(movePack, packDelay);
}
