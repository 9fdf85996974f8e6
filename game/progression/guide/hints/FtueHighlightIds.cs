using static Quarnby.FtueHighlightId;

namespace Quarnby;

public static class FtueHighlightIds
{
    /// <summary>The two generic ones come last.</summary>
    public static readonly IReadOnlyList<FtueHighlightId> All =
    [
        .. Enum.GetValues<FtueHighlightId>().OrderBy(static id => id <= GenericFrame),
    ];

    public static FtueHighlightKind KindOf(FtueHighlightId id) =>
        id switch
        {
            GenericFrame or RefineryTrendArrow or MissionsInviteButton or DealerCard or ContractRow or MgmtStaffCard =>
                FtueHighlightKind.Frame,
            HudRunToggle or HudStaffCounter or HudWarehouseCounter => FtueHighlightKind.Frame,
            MissionsInviteTitle => FtueHighlightKind.Text,
            _ => FtueHighlightKind.Button,
        };

    /// <summary>For whoever edits the styles; players never see it.</summary>
    public static string Label(FtueHighlightId id) =>
        id switch
        {
            GenericButton => "Общее · кнопка без своей строки",
            GenericFrame => "Общее · рамка без своей строки",
            EnterCar => "Ядро 2 · «Сесть» в пикап",
            RefuelOffer => "Ядро 4 · кнопка взаимодействия «Заправить»",
            FuelPanelFill => "Ядро 4 · окно АЗС: «Полный бак»",
            OpenRigOffer => "Ядро 6 · кнопка «Открыть панель буровой»",
            RigBuyFuel => "Ядро 7 · панель вышки: «Купить топливо»",
            RigStart => "Ядро 8 · панель вышки: «Запустить»",
            LoadBarrel => "Ядро 10 · верхняя кнопка: взять / загрузить бочку",
            SellOffer => "Ядро 12 · кнопка «Продать нефть»",
            RefinerySell => "Ядро 12 · окно НПЗ: «ПРОДАТЬ»",
            RefineryTrendArrow => "Ядро 12 · окно НПЗ: стрелка тренда (рамка)",
            MissionsInviteButton => "Финал · виджет «Задания» (рамка)",
            MissionsInviteTitle => "Финал · заголовок «Задания» (текст)",
            DealerCard => "Миссия «Грузовик» · карточка грузовика (рамка)",
            DealerSelect => "Миссия «Грузовик» · выбрать карточку",
            DealerBuy => "Миссия «Грузовик» · «Купить»",
            BuildOffice => "Миссия «Офис» · «Построить»",
            ContractRow => "Миссия «Контракт» · строка предложения (рамка)",
            ContractSelect => "Миссия «Контракт» · выбрать строку",
            ContractAccept => "Миссия «Контракт» · «Принять»",
            ContractTurnIn => "Миссия «Контракт» · «Передать груз»",
            MgmtTabStaff => "Управление · вкладка «Сотрудники»",
            MgmtTabVehicles => "Управление · вкладка «Транспорт»",
            MgmtTabRigs => "Управление · вкладка «Вышки»",
            MgmtStaffCard => "Управление · карточка найма целиком (рамка)",
            MgmtHireLandman => "Управление · «+» лендмена",
            MgmtHireDriver => "Управление · «+» водителя",
            MgmtAssignDriver => "Управление · «Назначить водителя»",
            MgmtMarkDealer => "Управление · «Дилер на карте»",
            MgmtSendDelivery => "Управление · «Отправить на склад»",
            HireConfirm => "Окно найма · «Нанять за $X»",
            RigRepair => "По нужде · панель вышки: «Починить» (без офиса)",
            MgmtRepairRig => "По нужде · Управление: «Починить»",
            FtueHighlightId.PhoneHudButton => "По нужде · кнопка телефона в HUD",
            PhoneManagementApp => "По нужде · телефон: приложение «Управление»",
            WarehouseUnloadAll => "По нужде · склад: «Выгрузить всё»",
            HudRunToggle => "По нужде · тумблер бега (+ пузырь)",
            HudStaffCounter => "По нужде · счётчик сотрудников (+ пузырь)",
            HudWarehouseCounter => "По нужде · счётчик склада (+ пузырь)",
            _ => id.ToString(),
        };
}
