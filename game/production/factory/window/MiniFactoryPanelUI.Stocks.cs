/*
 * Shows what the factory holds on its input and output side and lets the player take goods from
 * either into the hands. RefreshInputs and RefreshOutputs each have the factory fill the shared
 * lists _types and _counts before they read them, so neither may count on what the other left
 * there. The chosen type in _inputSel drives the chip highlight, the footer and the take button.
 * Both ways of taking end in TakeToHands, which tells the result but redraws no list.
 */
namespace Quarnby;

// What the factory holds, and the way of a pack into the hands.
public sealed partial class MiniFactoryPanelUI
{
    public Label inputsCountText = null!;
    public Image inputsFill = null!;
    public ScrollView inputsScroll = null!;
    public RowList<MiniFactoryInputChipUI> chips = null!;
    public Label inputsEmptyText = null!,
        inputsFooterText = null!;
    public Button inputTakeButton = null!;

    public Label outputCountText = null!;
    public Image outputFill = null!;
    public ScrollView outputScroll = null!;
    public RowList<MiniFactoryOutputRowUI> outRows = null!;
    public Label outputEmptyText = null!,
        outputFooterText = null!;

    private readonly List<ResourceType> _types = [];
    private readonly List<int> _counts = [];
    /// <summary>
    /// Null while no input is chosen. OpenInternal resets it, and RefreshInputs drops it once the
    /// type is no longer in stock.
    /// </summary>
    private ResourceType? _inputSel;

    public void OnChipClicked(MiniFactoryInputChipUI chip)
    {
        // A second click on the chosen chip clears the choice. Nothing in the factory changes by
        // it, so the redraw is asked for directly.
        _inputSel = _inputSel == chip.Type ? null : chip.Type;
        RefreshInputs();
    }

    public void OnTake(MiniFactoryOutputRowUI row) => TakeToHands(row.Type, _factory.TryTakeToHands);

    private void OnTakeInputClicked()
    {
        if (_inputSel is { } type)
            TakeToHands(type, _factory.TryTakeInputToHands);
    }

    private void TakeToHands(ResourceType type, Func<ResourceType, PlayerCarry, Vector3, bool> tryTake)
    {
        // The pattern fails both without a carry and with cargo in the hands, so tryTake only ever
        // runs with empty hands.
        if (_factory.ResolvePlayerCarry() is not { HasCargo: false } hands)
            Refuse(Loc.GetOr("mf_toast_hands", "Освободите руки"));
        else if (tryTake(type, hands, _factory.OutputSpawnPosition))
            ShowMessage(Loc.GetOr("mf_toast_taken", "Взято: {0}", ResourceWarehouse.NameOf(type)));
        else
            Refuse(Loc.GetOr("mf3_err_take", "Не получилось взять: {0}", ResourceWarehouse.NameOf(type)));
    }

    private void RefreshInputs()
    {
        _factory.GetInputStock(_types, _counts);
        // Must come before the chips, the footer and the button, which all read _inputSel and
        // would otherwise show a type that has run out.
        if (_inputSel is { } selected && !_types.Contains(selected))
            _inputSel = null;
        SetCapacity(inputsCountText, inputsFill, _factory.InputTotal, _factory.InputCapacity);
        // OrderBy is stable, so types of equal rank keep the order in which the factory listed
        // them.
        chips.Show(_types.OrderBy(ChipPass), RefreshChip);
        inputsEmptyText.Node.IsActive = chips.Count == 0;
        inputsFooterText.Text = InputFooter();
        inputTakeButton.Node.IsActive = _inputSel is { } type && _factory.CanReturnInput(type);
    }

    /// <summary>What the selected recipe takes comes first, then what its line takes, then parts.</summary>
    private int ChipPass(ResourceType type) =>
        _selected?.AcceptsInput(type) == true ? 0
        : RecipesOf(_tab).Any(recipe => recipe.AcceptsInput(type)) ? 1
        : RecipeCatalog.IsPart(type) ? 2
        : 3;

    private void RefreshChip(MiniFactoryInputChipUI chip, ResourceType type)
    {
        chip.Set(type, _factory.InputUnits(type));
        chip.neededMark.IsActive = ChipPass(type) == 0;
        chip.highlight.IsEnabled = type == _inputSel;
    }

    private string InputFooter()
    {
        if (_inputSel is not { } type)
            return Loc.GetOr("mf3_inputs_hint", "Сырьё привози в зону выгрузки. Нажми на сырьё, чтобы забрать его обратно.");
        var held = Loc.Line($"{ResourceWarehouse.NameOf(type)}  {Times(_factory.InputUnits(type))}");
        if (!_factory.CanReturnInput(type))
            return $"{held}\n{Loc.GetOr("mf3_inputs_part", "Деталь остаётся на заводе: её берут рецепты")}";
        // Only the part of the reservation that lies here is told: with 5 held and 8 reserved it
        // says 5, and with none reserved the line is left out.
        return Math.Min(_factory.InputUnits(type), _factory.ReservedUnits(type)) is > 0 and var reserved
            ? $"{held}\n{ReservedText(reserved)}"
            : held;
    }

    private void RefreshOutputs()
    {
        _factory.GetOutputStock(_types, _counts);
        SetCapacity(outputCountText, outputFill, _factory.OutputTotal, _factory.OutputCapacity);
        // A type without an available pack gets no row, so the empty text depends on packs and not
        // on the total above.
        outRows.Show(_types.Where(type => _factory.PacksAvailable(type) > 0), RefreshOutputRow);
        outputEmptyText.Node.IsActive = outRows.Count == 0;
        if (_factory.OutputFreeSpace > 0)
            outputFooterText.Show(Loc.GetOr("mf3_outputs_hint", "«В руки» — по одному паку. Машиной — в зоне загрузки."), SubColor);
        else
            outputFooterText.Show(Loc.GetOr("mf3_outputs_full", "Выдача заполнена — вывези товар, иначе конвейер встанет"), BadColor);
    }

    private void RefreshOutputRow(MiniFactoryOutputRowUI row, ResourceType type)
    {
        row.Set(type, _factory.PacksAvailable(type));
        // Inputs cover the reservation first, and only the rest is owed from here, up to what is
        // in stock: 10 reserved, 4 in the inputs and 3 in the output give min(6, 3) = 3. At zero
        // or below, the note shows the market price instead.
        var owed = Math.Min(_factory.ReservedUnits(type) - _factory.InputUnits(type), _factory.OutputUnits(type));
        var price = MarketPrice(type) is { } money ? Loc.GetOr("mf3_out_price_short", "Рынок: {0}", money) : null;
        row.note.ShowOrHide(owed > 0 ? ReservedText(owed) : price);
        row.note.Color = owed > 0 ? PlannedColor : SubColor;
    }

    private static string ReservedText(int units) => Loc.GetOr("mf3_reserved", "нужно очереди: {0}", units);

    private static void SetCapacity(Label text, Image fill, int total, int capacity)
    {
        text.Text = $"{total} / {capacity}";
        // A capacity below 1 would make the division meaningless, so the bar stays empty. 30 of 40
        // fills 0.75, and 50 of 40 is held at 1.
        fill.FillAmount = capacity < 1 ? 0 : Maths.Clamp01((float)total / capacity);
        // Exactly full already counts as blocked: 39 of 40 has the progress colour, 40 of 40 the
        // bad one.
        fill.Color = total < capacity ? Theme.Progress : BadColor;
    }
}
