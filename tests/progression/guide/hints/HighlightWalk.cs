/*
 * Brings the game into one situation after another and records which highlights really appear
 * there. The public ways set up a step or stage through HoldAt, open the window that belongs to
 * it, and then call See or Follow. See waits for a pulse and adds its id to Found; Follow also
 * clicks it and so moves the window on to the next highlight. The order inside a way therefore
 * matters, and ThroughNeeds also expects a stage that has the need hints.
 */
using Quarnby.Staging;
using static Quarnby.Tests.HintPlay;
using static Quarnby.Tests.ManagementSetup;
using static Quarnby.Tests.StaffSetup;
using Id = Quarnby.FtueHighlightId;
using Step = Quarnby.FtueManager.Step;
using Task = Quarnby.FtueMissionGuide.Stage;

namespace Quarnby.Tests;

/// <summary>Holds the guide at one step or stage after another, and follows its highlights through the real windows.</summary>
internal sealed class HighlightWalk(Stage stage)
{
    public HashSet<Id> Found { get; } = [];
    /// <summary>
    /// Called while the highlight is still on screen, so a caller can look at it in place.
    /// </summary>
    public Action<Id>? Looked { get; init; }

    private static FtueManager Guide => FtueManager.Instance!;
    private static Node Pickup => GarageManager.Instance!.ActiveVehicle!;

    /// <summary>
    /// The player must still be at the intro, since the first tap is on its start button.
    /// </summary>
    public void ThroughCoreSteps()
    {
        stage.Tap("IntroStart");
        stage.Run(3);
        // Disabled so that the steps set by HoldAt stay put, though pressing the rig's start must
        // still bring the step to LoadBarrels, as the wait below relies on.
        Guide.IsEnabled = false;
        HoldAt(Step.ToCar);
        stage.StandNear(Pickup, new(-1.8f, 0.3f, 0.4f));
        Follow(Id.EnterCar);
        ParkAt(Guide.fuelStationPoint!, Step.Refuel);
        Follow(Id.RefuelOffer);
        See(Id.FuelPanelFill);
        CloseWindows();
        stage.GetOut();
        stage.StandNear(FirstRig.Node.Find("ControlPost")!, new(0.2f, 0.2f, 1));
        HoldAt(Step.OpenRig);
        Follow(Id.OpenRigOffer, Id.RigBuyFuel, Id.RigStart);
        stage.RunUntil(static () => Guide.CurrentStep == Step.LoadBarrels);
        stage.StandNear(Scenes.Find<OilBarrel>()!.Node, new(0, 0.3f, 1));
        See(Id.LoadBarrel);
        // The sale needs oil in the vehicle, so it is put aboard before the panel opens.
        CitySetup.PutAboard(ResourceType.Oil, 2);
        stage.StandNear(Pickup, new(-1.8f, 0.3f, 0.4f));
        stage.GetIn(Pickup);
        ParkAt(Guide.refineryPoint!, Step.Sell);
        Follow(Id.SellOffer);
        // A new game's price is steady, and so has no arrow yet.
        Scenes.Find<OilRefineryPanelUI>()!.TrendArrowRef.Node.IsActive = true;
        See(Id.RefineryTrendArrow, Id.RefinerySell);
        CloseWindows();
        stage.GetOut();
        // Skipping the sale ends the core steps, which is what brings up the missions invite.
        Guide.SkipCurrentStep();
        stage.Run(1);
        See(Id.MissionsInviteButton, Id.MissionsInviteTitle);
    }

    public void ThroughDealerAndContract()
    {
        Wallet.SetMoney(5_000_000);
        HoldAt(Task.BuyTruck);
        Scenes.Find<CarDealershipTerminal>()!.Open(onClosed: null);
        See(Id.DealerCard, Id.DealerBuy);
        CloseWindows();
        HoldAt(Task.BuildOffice);
        CompanyManager.Instance!.RegisterCompanyPaid("Steppe Oil", 0);
        // The materials are in the warehouse before the site opens, so that its build button can
        // be highlighted.
        Warehouse.AddResource(ResourceType.Wood, 100);
        Warehouse.AddResource(ResourceType.Stone, 100);
        OpenOfficeSite();
        See(Id.BuildOffice);
        CloseWindows();
        BuildOffice(stage);
        stage.Run(2);
        HoldAt(Task.TakeContract);
        var customer = ContractNPC.FindByNpcId(Guide.FtueContractNpcId)!;
        customer.OpenBoard();
        stage.Run(0.5);
        // Needs a board with at least two rows.
        ContractDialogPanelUI.Instance!.rows[1].selectButton.Click();
        Follow(Id.ContractSelect);
        See(Id.ContractRow);
        Follow(Id.ContractAccept);
        CloseWindows();
        CitySetup.PutAboard(ResourceType.Oil, 2);
        stage.GetIn(Pickup);
        // Puts the vehicle 7 in front of the customer in his own axes and a little above the
        // ground, so that it settles near enough to hand over.
        Veltra.Transport(Pickup.Get<Veltra_CarController>(), customer.Node.ToWorld(new(0, 0.5f, 7)), customer.Node.Rotation);
        HoldAt(Task.DeliverContract);
        Follow(Id.ContractTurnIn);
        stage.Run(1);
        Assert.False(ContractDialogPanelUI.Instance.IsOpen, "It was the talk, not the handing over.");
    }

    /// <summary>
    /// Goes through the company's stages in order, adding what the next one needs just before it: a
    /// vehicle before a driver is assigned, and a filled pad before the delivery is sent.
    /// </summary>
    public void ThroughManagement()
    {
        FoundCompany(stage, boughtSeats: 2);
        OpenOnOtherTab(Task.HireLandman, Id.MgmtTabStaff);
        Follow(Id.MgmtHireLandman, Id.HireConfirm);
        OpenOnOtherTab(Task.HireDriver, Id.MgmtTabStaff);
        Follow(Id.MgmtHireDriver, Id.HireConfirm);
        OpenOnOtherTab(Task.BuyDriverVehicle, Id.MgmtTabVehicles);
        See(Id.MgmtMarkDealer);
        AddVehicle();
        OpenOnOtherTab(Task.AssignDriver, Id.MgmtTabVehicles);
        // The same id is followed twice, because the first click must lead to a second control
        // with that highlight.
        Follow(Id.MgmtAssignDriver, Id.MgmtAssignDriver);
        FillPad(stage);
        OpenOnOtherTab(Task.SendDelivery, Id.MgmtTabRigs);
        See(Id.MgmtSendDelivery);
        CloseWindows();
        // Clears the stage, so that no day-one highlight mixes with those of the needs that may
        // follow.
        HoldAt(Task.None);
    }

    public void ThroughNeeds()
    {
        // The rig is fuelled and running before it is made to break down.
        FirstRig.AddFuel(FirstRig.MaxFuel);
        FirstRig.TryStartProduction();
        FirstRig.ForceBreakdown();
        stage.StandNear(FirstRig.Node.Find("ControlPost")!, new(0.2f, 0.2f, 1));
        stage.Press(Key.E);
        See(Id.RigRepair);
        CloseWindows();
        Follow(Id.PhoneHudButton, Id.PhoneManagementApp, Id.MgmtRepairRig);
        // The repair was just clicked through the phone, so its hint must have stopped pulsing.
        Assert.Null(Hints.ActivePulseHint);
        CloseWindows();
        CitySetup.PutAboard(ResourceType.Oil, 1);
        WarehouseTransferPanelUI.Instance!.Open(Pickup.GetInChildren<VehicleCargo>());
        Follow(Id.WarehouseUnloadAll);
        CloseWindows();
        // Both may have joined the HUD by themselves on the way.
        Hints.LoadFromSave(null);
        Assert.True(Hints.Trigger(FtueNeedHints.HintHudStaff) && Hints.Trigger(FtueNeedHints.HintHudWarehouse));
        See(Id.HudStaffCounter, Id.HudWarehouseCounter);
    }

    public static void OpenOfficeSite()
    {
        var construction = ConstructionManager.Instance!;
        var office = construction.BuildingCatalog.First(static data => data.buildingType == BuildingType.Office);
        BuildingPanelUI.Instance!.Open(construction.GetSlotById("slot_office"), office);
    }

    private static void HoldAt(Step step) => Guide.SetStepFromSave((int)step, completed: false, FtueManager.FtueVersion);

    /// <summary>A guide that never starts keeps the stage that it is given.</summary>
    private static void HoldAt(Task task)
    {
        var dayOne = Guide.Node.GetOrAdd<FtueMissionGuide>();
        dayOne.IsEnabled = false;
        // Reflection reaches the property whatever the access of its setter, and nameof keeps the
        // name right after a rename.
        typeof(FtueMissionGuide).GetProperty(nameof(dayOne.CurrentStage))!.SetValue(dayOne, task);
    }

    /// <summary>
    /// The step is set only after the vehicle has come to rest at the point, so the step begins
    /// with the vehicle already there.
    /// </summary>
    private void ParkAt(Node point, Step step)
    {
        stage.Run(6);
        Veltra.Transport(Pickup.Get<Veltra_CarController>(), point.Position + new Vector3(0, 0.5f, 0), Maths.Yaw(90));
        stage.Run(1.5);
        HoldAt(step);
    }

    /// <summary>
    /// Opens the panel, moves away from the stage's tab with the 1 key, and then follows the
    /// highlight back. The tab's highlight would have nothing to lead to if the panel stayed where
    /// it opened.
    /// </summary>
    private void OpenOnOtherTab(Task task, Id tab)
    {
        CloseWindows();
        HoldAt(task);
        Management.Open();
        Assert.NotEqual(ManagementPanelUI.Tab.Overview, Management.CurrentTab);
        stage.Run(0.3);
        stage.Press(Key.Digit1);
        Follow(tab);
    }

    /// <summary>
    /// Closes one window after another, with time for each to go, and stops asking after five
    /// requests.
    /// </summary>
    private void CloseWindows()
    {
        stage.Run(0.4);
        for (var tries = 0; Modal.Topmost is not null && tries < 5; tries++)
        {
            Modal.Topmost.RequestClose();
            stage.Run(0.4);
        }
    }

    /// <summary>
    /// A pulse counts only while it shows and no cutscene plays. An id that doesn't come within 15
    /// seconds fails under its own name.
    /// </summary>
    private void See(params Id[] ids)
    {
        foreach (var id in ids)
        {
            stage.Run(0.6);
            stage.RunUntil(() => !FtueCutscene.Instance!.IsPlaying && Pulses.Exists(pulse => pulse.Id == id), within: 15, awaited: $"{id}");
            stage.Run(0.4);
            Found.Add(id);
            Looked?.Invoke(id);
        }
    }

    /// <summary>A click in the middle of the highlight must reach the button under it.</summary>
    private void Follow(params Id[] ids)
    {
        foreach (var id in ids)
        {
            See(id);
            // Several pulses may share an id, so the last one that an open window doesn't block is
            // taken.
            var element = Pulses.FindLast(pulse => pulse.Id == id && Modal.LetsKeysReach(pulse.Node))!.Node;
            var (button, clicks) = (element.GetInParents<Button>()!, 0);
            button.Clicked.Join(Count);
            stage.Click(element.Rect.ScreenArea.Centre);
            button.Clicked.Leave(Count);
            // Zero clicks mean that something covers the button, and two that it fired twice. The
            // handler is taken off before the check.
            Assert.True(clicks == 1, $"{id} can't be pressed.");

            void Count() => clicks++;
        }
    }
}
