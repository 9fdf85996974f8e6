namespace Quarnby;

[Pending]
public sealed class MotelManager : Manager<MotelManager>
{
    public static event Action<int>? OnBooked
    {
        add { }
        remove { }
    }
}
