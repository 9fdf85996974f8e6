namespace Quarnby;

// The first-time guide: it lets one button pulse, and holds back what comes later.
public sealed partial class OilRigPanelUI
{
    private readonly Dictionary<Label, string> _lockedLabels = [];
    private FtueGates.RigPulse _pulse;
    private bool _isLocked;

    private Button?[] HeldBackButtons =>
        [upgradeBuyButton, legacyUpgradeButton, tierUpgradeButton, tankActionButton, buyDieselButton, sendToWarehouseButton];

    private static bool FtueGated(bool canBeUsed) => canBeUsed && !FtueGates.RigPanelRestricted;

    private void ListenToGuide()
    {
        Listen(FtueManager.OnStepChanged, RefreshFtuePulse);
        Listen(FtueNeedHints.OnActiveHintChanged, RefreshFtuePulse);
    }

    private FtueGates.RigPulse WantedPulse => IsOpen && Rig is { } rig ? FtueGates.RigPanelPulse(rig) : FtueGates.RigPulse.None;

    private void RefreshFtuePulse() => ApplyPulse(WantedPulse);

    private void RefreshPulseIfChanged()
    {
        if (WantedPulse != _pulse)
            RefreshFtuePulse();
    }

    private void StopPulses() => ApplyPulse(FtueGates.RigPulse.None);

    private void ApplyPulse(FtueGates.RigPulse pulse)
    {
        if (pulse != _pulse && pulse is FtueGates.RigPulse.BuyFuel or FtueGates.RigPulse.Start)
            StartKeysAt(pulse == FtueGates.RigPulse.BuyFuel ? buyFuelButton : startStopButton);
        _pulse = pulse;
        Pulse(buyFuelButton, FtueHighlightId.RigBuyFuel, pulse == FtueGates.RigPulse.BuyFuel);
        Pulse(startStopButton, FtueHighlightId.RigStart, pulse == FtueGates.RigPulse.Start);
        Pulse(repairButton, FtueHighlightId.RigRepair, pulse == FtueGates.RigPulse.Repair);
    }

    private static void Pulse(Button button, FtueHighlightId highlight, bool isOn)
    {
        if (isOn)
            FtuePulse.Attach(highlight, button);
        else
            FtuePulse.Detach(button);
    }

    private void ApplyGuideRestrictions()
    {
        if (!FtueGates.RigPanelRestricted)
        {
            if (_isLocked)
                ClearLocks();
            return;
        }
        var hint = Loc.GetOr("ftue_locked_hint", "Доступно после обучения");
        foreach (var button in HeldBackButtons)
        {
            if (button.Live is not { } one)
                continue;
            one.IsInteractable = false;
            if (!_isLocked)
                FtueHudLock.Apply(one.Node, locked: true);
            if (one.Node.GetInChildren<Label>(evenInactive: true) is not { } label)
                continue;
            _lockedLabels.TryAdd(label, label.Text);
            label.Text = hint;
        }
        foreach (var node in AllNodes)
        {
            node.button.IsInteractable = false;
            if (!_isLocked)
                FtueHudLock.Apply(node.button.Node, locked: true);
            node.lockOverlay.Live?.IsActive = true;
        }
        _isLocked = true;
    }

    private void ClearLocks()
    {
        _isLocked = false;
        var hint = Loc.GetOr("ftue_locked_hint", "Доступно после обучения");
        foreach (var button in HeldBackButtons)
            if (button.Live is { } one)
                FtueHudLock.Apply(one.Node, locked: false);
        foreach (var (label, text) in _lockedLabels)
            if (label.Live is { } one && one.Text == hint)
                one.Text = text;
        _lockedLabels.Clear();
        foreach (var node in AllNodes)
            FtueHudLock.Apply(node.button.Node, locked: false);
    }
}
