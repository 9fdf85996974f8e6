namespace Quarnby.Content;

/// <summary>The small offices at the gates of refinery and port.</summary>
internal static class OfficePlot
{
    [DressesPlace("refinery_gate")]
    [DressesPlace("port_office")]
    private static void Build(Plot plot)
    {
        plot.Add(TownModels.Office, 0, -9, paint: Palette.Cream.Color);
        plot.Add(TownModels.Flag, -9, -6, 0, Palette.Teal.Color);
        plot.Add(StreetProps.Bench, 5, -3.5f);
    }
}
