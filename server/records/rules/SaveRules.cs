namespace Quarnby.Server;

/// <summary>An account is played on one installation at a time, and only that one may replace its save.</summary>
internal static class SaveRules
{
    private const string OnlySlot = "main";
    private const string Holder = "i";

    public static async Task<bool> MaySave(Change save) =>
        save is { IsInOwnPlace: true, Path.Key: OnlySlot }
        && (await save.Update.Stored(RecordPath.Of("sessions", save.Update.User))).Text(Holder) == save.Update.Installation;

    public static Task NameHolder(Change playLock)
    {
        playLock.After?[Holder] = playLock.Update.Installation;
        return Task.CompletedTask;
    }
}
