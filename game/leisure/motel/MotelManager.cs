namespace Quarnby;

[Pending]
public sealed class MotelManager : Manager<MotelManager>
{
    public bool IsBooked => false;
    public int Room => 0;
    public string BookedUntilLabel => "";
    public int Price => Math.Max(0, GameBalanceConfig.Instance.motelRoomPrice);

    public static event Action<int>? OnBooked
    {
        add { }
        remove { }
    }
}
