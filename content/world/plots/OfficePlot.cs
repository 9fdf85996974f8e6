namespace Quarnby.Content;

/// <summary>The small offices at the gates of refinery and port.</summary>
internal static class OfficePlot
{
    [DressesPlace("refinery_gate")]
    [DressesPlace("port_office")]
    private static void Build(Plot plot)
    {
        plot.Add(TownModels.Office, 0, -9, paint: Palette.Cream.Color);
        plot.Write(new(plot.Place.Id == "port_office" ? "sign_to_port" : "sign_to_refinery", new(0, 7.3f, -4.85f), 6.4f, 1.1f));
        plot.Add(TownModels.Flag, -9, -6, 0, Palette.Teal.Color);
        plot.Add(StreetProps.Bench, 5, -3.5f);
    }
}
