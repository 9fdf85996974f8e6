namespace Quarnby;

public sealed class Veltra_UI_SetBehaviorType : Veltra_UI_Dropdown
{
    protected override int Current => VeltraSettings is { overrideBehavior: true } settings ? settings.behaviorSelectedIndex : 0;

    protected override void Choose(int index) => Veltra.SetBehavior(index);
}
