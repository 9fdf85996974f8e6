namespace Quarnby;

/// <summary>
/// Earlier versions didn't note to which server a flat belongs. They took it away at any other, so it is at the one that was chosen
/// when this version first started.
/// </summary>
internal static class FormerServer
{
    private const string Key = "online.formerServer";

    public static string Place => ServerLink.PlaceOf(Prefs.GetText(Key));

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Note()
    {
        if (!Prefs.Has(Key))
            Prefs.Keep(Key, ServerLink.Choice == ServerLink.Nowhere ? ServerLink.ThisComputer : ServerLink.Choice);
    }
}
