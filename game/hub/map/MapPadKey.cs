namespace Quarnby;

/// <summary>On foot, Select opens the map if nothing else wants it. At the wheel it changes the camera.</summary>
public sealed class MapPadKey : Component
{
    public Button button = null!;
    public Node cap = null!;

    protected override void LateFrame()
    {
        cap.IsActive = CarEnterExit.CurrentDrivenCar is null && !ButtonKey.IsTaken(Key.GamepadSelect);
        if (cap.IsActive && Modal.LetsKeysReach(Node) && Input.Take(Key.GamepadSelect))
            button.Click();
    }
}
