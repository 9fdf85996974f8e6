namespace Quarnby;

[Pending]
public static class ApartmentSession
{
    /// <summary>The public room to go back to; the connector takes it.</summary>
    public static string? ReturnRoom { get; set; }
    public static bool IsGuest => false;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => ReturnRoom = null;
}
