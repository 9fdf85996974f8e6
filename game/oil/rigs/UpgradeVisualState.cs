namespace Quarnby;

public enum UpgradeVisualState
{
    Available = 0,
    Locked = 1,
    Purchased = 2,
}
