namespace Quarnby;

[Pending]
public sealed class RadioUI : Component
{
    public void Show(VehicleRadio radio) { }

    public void Hide() { }
}
