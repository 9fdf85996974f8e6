using Quarnby.Staging;
using static Quarnby.Tests.PartyPlay;

namespace Quarnby.Tests;

/// <summary>The party is made up anew for each look, for all samples share one game.</summary>
public abstract class PartyWindow<T> : WindowSample<T>
    where T : WindowPanel
{
    public override bool ListsFit => true;

    protected static void FormParty(params string[] classes)
    {
        Party.DebugClearFakes();
        Array.ForEach(classes, Party.DebugAddFake);
    }
}

public sealed class FullPartyWindow : PartyWindow<PartyPanelUI>
{
    public override void Open(Stage stage)
    {
        FormParty("businessman", "engineer", "worker");
        Panel.Open();
    }
}

public sealed class PartyOffersWindow : PartyWindow<PartyOrderDialogUI>
{
    public override void Open(Stage stage)
    {
        FormParty("worker");
        Panel.Show(PartyOrderNPC.FindByNpcId("artel_woodsman")!);
    }
}

public sealed class PartyOrderWindow : PartyWindow<PartyOrderDialogUI>
{
    public override void Open(Stage stage)
    {
        FormParty("worker");
        Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _);
        for (var actor = 0; actor < PartyManager.MaxMembers; actor++)
            Orders.DebugAddUnits(actor, "Konstantin", actor + 1);
        Panel.Show(Foreman);
    }
}
