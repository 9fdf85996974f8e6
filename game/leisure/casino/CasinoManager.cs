namespace Quarnby;

[Pending]
public sealed class CasinoManager : Manager<CasinoManager>
{
    public static event Action<int, int>? OnRoundSettled
    {
        add { }
        remove { }
    }
}
