namespace Quarnby;

/// <summary>Tells a driver once that the tank is empty, and how to get on.</summary>
public sealed class EmptyTankPanelUI : Component
{
    private const float PollInterval = 0.25f,
        MapZoom = 1.2f;

    /// <summary>What is shown and hidden; below this node, never the node itself.</summary>
    public Node? panelRoot;
    public Label? titleText,
        bodyText,
        showMapButtonLabel;
    public RewardedButtonUI? adFuelButton;
    public Button? showMapButton,
        closeButton;

    /// <summary>Up to here a tank counts as empty.</summary>
    public float emptyThresholdLiters = 0.5f;

    /// <summary>From here on the next empty tank is told again.</summary>
    public float rearmLiters = 3;

    private CarEnterExit? _trackedCar;
    private Veltra_FuelTank? _tank,
        _emptyTank;
    private float _pollTimer;
    private bool _isOpen,
        _episodeShown,
        _stationRefueling;

    private static float AdLitres => GameBalanceConfig.Instance.adFuelEmergencyLiters;

    protected override void Created()
    {
        if (panelRoot is null)
        {
            Log.Error("[EmptyTankPanelUI] panelRoot не назначен — панель не будет работать.", this);
            IsEnabled = false;
            return;
        }
        if (panelRoot == Node)
            Log.Error(
                "[EmptyTankPanelUI] panelRoot указывает на объект с компонентом — SetActive(false) убьёт Update. Сделай плашку дочерним объектом!",
                this
            );
        adFuelButton?.Bind(GrantAdFuel, null);
        Listen(showMapButton?.Clicked, ShowNearestFuelStationOnMap);
        Listen(closeButton?.Clicked, CloseByUser);
        panelRoot.IsActive = false;
    }

    protected override void Activated()
    {
        WhileActive.Listen(FuelStationPanelUI.OnRefuelStarted, OnStationRefuelStarted);
        WhileActive.Listen(FuelStationPanelUI.OnRefuelFinished, OnStationRefuelFinished);
    }

    protected override void Frame()
    {
        _pollTimer += Time.RealDelta;
        if (_pollTimer < PollInterval)
            return;
        _pollTimer = 0;
        Poll();
    }

    protected override void Deactivated() => _stationRefueling = false;

    public void OnStationRefuelStarted() => _stationRefueling = true;

    public void OnStationRefuelFinished() => _stationRefueling = false;

    public void CloseByUser() => SetOpen(false);

    /// <summary>The driver may have got out while the video ran: the fuel still goes where it was promised.</summary>
    public void GrantAdFuel()
    {
        if ((_tank.Live ?? _emptyTank.Live) is not { } tank)
        {
            Log.Warning("[EmptyTankPanelUI] Награда пришла, а бака нет (вышел из машины?) — топливо не начислено.", this);
            return;
        }
        tank.SetFuelLiters(tank.CurrentFuelLiters + AdLitres);
        EngineAfterRefuelling.Start(tank);
        HudHintToastUI.Instance?.Show(Loc.GetOr("empty_tank_refueled_toast", "+{0:0} л залито — в путь!", AdLitres));
        SaveManager.Instance?.QuickSave();
        SetOpen(false);
    }

    public void ShowNearestFuelStationOnMap()
    {
        var from = _trackedCar.Live?.Node.Position ?? MapManager.Instance?.PlayerWorldPosition ?? default;
        SetOpen(false);
        if (FullMapPanelUI.Instance is not { } map)
            Log.Warning("[EmptyTankPanelUI] FullMapPanelUI не найдена — карту не открыть.", this);
        else if (MapManager.Instance?.GetNearestPOI(from, MapPOIType.FuelStation) is { } station)
            map.OpenFocusedOn(station.WorldPosition, MapZoom);
        else
        {
            map.Open();
            Log.Warning("[EmptyTankPanelUI] POI заправки не найден — открыта карта без фокуса.", this);
        }
    }

    private void Poll()
    {
        var car = CarEnterExit.CurrentDrivenCar;
        if (car != _trackedCar.Live || car is null)
        {
            _trackedCar = car;
            _tank = car?.Node.GetInChildren<Veltra_FuelTank>(evenInactive: true);
            _episodeShown = false;
        }
        if (_tank.Live is not { } tank)
            SetOpen(false);
        else if (tank.CurrentFuelLiters > emptyThresholdLiters)
        {
            SetOpen(false);
            if (tank.CurrentFuelLiters >= rearmLiters)
                _episodeShown = false;
        }
        else if (!_episodeShown && !_stationRefueling && FtueManager.Instance?.IsFtueCompleted() != false)
            Open(tank);
    }

    private void Open(Veltra_FuelTank tank)
    {
        (_episodeShown, _emptyTank) = (true, tank);
        titleText?.Text = Loc.GetOr("empty_tank_title", "Бак пуст!");
        bodyText?.Text = adFuelButton.Live switch
        {
            { IsAdReadyNow: true, IsWithoutVideo: true } => Loc.GetOr(
                "empty_tank_body_vip",
                "Топливо кончилось. Возьми {0:0} л по VIP или найди заправку и купи канистру.",
                AdLitres
            ),
            { IsAdReadyNow: true } => Loc.GetOr(
                "empty_tank_body",
                "Топливо кончилось. Посмотри рекламу — зальём {0:0} л, или найди заправку и купи канистру.",
                AdLitres
            ),
            _ => Loc.GetOr("fuel_warn_empty_body", "Машина не поедет. Купите канистру в терминале заправки и залейте через лючок бака."),
        };
        showMapButtonLabel?.Text = Loc.GetOr("empty_tank_map_button", "Где заправка?");
        showMapButton?.Node.IsActive = FullMapPanelUI.Instance is not null;
        GameSfx.Play3D("fuel_empty", tank.Node.Position, 1, 3, 25);
        SetOpen(true);
    }

    private void SetOpen(bool open)
    {
        if (open == _isOpen)
            return;
        _isOpen = open;
        panelRoot.Live?.IsActive = open;
    }
}
