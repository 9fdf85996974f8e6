namespace Quarnby;

/// <summary>One figure at close range, in place of parts of the menu. It knows nothing of classes: it only tells what was pressed.</summary>
public sealed class CharacterScreenUI : Widget
{
    public enum SelectState
    {
        Select = 0,
        Selected = 1,
        Buy = 2,
    }

    public Node panelRoot = null!;
    public AlphaGroup panelGroup = null!;
    public Node[] hideWhileOpen = [];
    public Button backButton = null!;
    public Button selectButton = null!;
    public Label selectButtonLabel = null!;

    public bool tintSelectButton;
    public Color selectColor = new(0.54f, 0.66f, 0.41f, 1);
    public Color selectedColor = new(0.45f, 0.49f, 0.55f, 1);
    public Color buyColor = new(0.95f, 0.69f, 0.2f, 1);
    public bool closeOnSelect = true;
    public float fadeDuration = 0.2f;

    public Signal OnOpened { get; } = new();
    public Signal OnClosed { get; } = new();
    public Signal OnBackRequested { get; } = new();
    public Signal OnSelectRequested { get; } = new();

    /// <summary>The hidden parts as they were found, from an opening to the end of the next closing.</summary>
    private readonly List<(AlphaGroup Group, float Alpha, bool IsInteractable, bool CatchesTaps)> _hidden = [];
    private bool _interactable = true;
    private float _progress;
    private SelectState _selectState;
    private string _selectPrice = "";

    public bool IsOpen { get; private set; }
    public bool CloseOnSelect => closeOnSelect;

    protected override void Prepare()
    {
        Listen(backButton.Clicked, () => OnBackRequested.Raise());
        Listen(selectButton.Clicked, () => OnSelectRequested.Raise());
        Listen(LocalizationManager.OnLanguageChanged, WriteLabel);
        ApplyInteractivity();
        Finish();
    }

    public void Open()
    {
        if (IsOpen)
            return;
        IsOpen = panelRoot.IsActive = true;
        CaptureHiddenParts();
        StartTransition();
        GameSfx.Play2D("ui_panel_open");
        OnOpened.Raise();
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        StartTransition();
        GameSfx.Play2D("ui_panel_close");
        OnClosed.Raise();
    }

    public void SetInteractable(bool interactable)
    {
        _interactable = interactable;
        ApplyInteractivity();
    }

    public void SetSelectState(SelectState state, string? price, bool interactable)
    {
        (_selectState, _selectPrice) = (state, price ?? "");
        selectButton.IsInteractable = interactable;
        if (tintSelectButton)
        {
            selectButton.BaseColor = state switch
            {
                SelectState.Selected => selectedColor,
                SelectState.Buy => buyColor,
                _ => selectColor,
            };
        }
        WriteLabel();
    }

    private void WriteLabel() =>
        selectButtonLabel.Text = _selectState switch
        {
            SelectState.Selected => Loc.GetOr("char_screen_selected", "Выбрано"),
            SelectState.Buy => SkinOffer.Caption(_selectPrice),
            _ => Loc.GetOr("char_screen_select", "Выбрать"),
        };

    private void CaptureHiddenParts()
    {
        if (_hidden.Count > 0)
            return;
        foreach (var part in hideWhileOpen)
        {
            if (Node.IsBelow(part))
            {
                Log.Warning($"[CharacterScreenUI] '{part.Name}' — предок экрана персонажа, прятать его нельзя (пропущен)");
                continue;
            }
            var group = part.GetOrAdd<AlphaGroup>();
            _hidden.Add((group, group.Alpha, group.IsInteractable, group.CatchesTaps));
        }
    }

    private void StartTransition()
    {
        ApplyInteractivity();
        var target = IsOpen ? 1 : 0;
        Tween.Start(this, "fade", _progress, target, fadeDuration * MathF.Abs(target - _progress), Apply).With(Ease.Linear).Then(Finish);
    }

    private void ApplyInteractivity()
    {
        (panelGroup.IsInteractable, panelGroup.CatchesTaps) = (IsOpen && _interactable, IsOpen);
        foreach (var part in _hidden)
        {
            part.Group.IsInteractable = !IsOpen && part.IsInteractable;
            part.Group.CatchesTaps = !IsOpen && part.CatchesTaps;
        }
    }

    private void Apply(float progress)
    {
        panelGroup.Alpha = _progress = progress;
        foreach (var part in _hidden)
            part.Group.Alpha = (1 - progress) * part.Alpha;
    }

    private void Finish()
    {
        if (IsOpen)
            return;
        Apply(0);
        panelRoot.IsActive = false;
        _hidden.Clear();
    }
}
