namespace Quarnby;

[Pending]
public sealed class PhonePanelUI : Manager<PhonePanelUI>
{
    public enum App
    {
        Garage = 0,
        Missions = 1,
        Contracts = 2,
        Management = 3,
        NetWorth = 4,
        Research = 5,
        Market = 6,
        Port = 7,
        Professions = 8,
        Apartment = 9,
        DailyReward = 10,
    }

    public bool IsOpen => false;

    public void Close() { }

    /// <summary>False for an app that is still locked; the phone then says why.</summary>
    public bool TryOpenApp(App app) => true;
}
