namespace Quarnby;

/// <summary>An offer in the board's list, or the running contract: what kind it is, and what the player has of its goods.</summary>
public sealed class ContractOfferRowUI : Widget
{
    /// <param name="Trips">With the player's largest vehicle; 0 when he has none.</param>
    /// <param name="Tier">0 to 2 among the customer's offers; told only without the trips.</param>
    /// <param name="Runtime">Of the contract that runs.</param>
    public readonly record struct View(string NpcId, bool Selected, int Trips = 0, int Tier = 0, ContractRuntime? Runtime = null)
    {
        public bool InProgress => Runtime is not null;
    }

    public Button selectButton = null!;
    public Node selectedFrame = null!;
    public ContractPictureUI picture = null!;
    public Image tagChip = null!;
    public Label tagText = null!;
    public Label titleText = null!;
    public ContractChipUI[] requirementChips = null!;
    public Color storyColor = new(0.27f, 0.46f, 0.66f, 1),
        craftColor = new(0.49f, 0.33f, 0.68f, 1),
        activeColor = new(0.95f, 0.65f, 0.2f, 1),
        easyColor = new(0.42f, 0.6f, 0.31f, 1),
        mediumColor = new(0.95f, 0.65f, 0.2f, 1),
        hardColor = new(0.76f, 0.2f, 0.18f, 1);

    private Action<string>? _onSelect;

    public ContractData? Data { get; private set; }
    public string ContractId => Data?.contractId ?? "";
    public string TagText => tagText.Text;
    public Color TagColor => tagChip.Color;
    public Button SelectButtonRef => selectButton;

    protected override void Prepare()
    {
        selectButton.BaseColor = Theme.PaperCard;
        Listen(selectButton.Clicked, () => _onSelect?.Invoke(ContractId));
    }

    public void Bind(Action<string> onSelect) => _onSelect = onSelect;

    public void SetFtueLocked(bool locked)
    {
        FtueHudLock.Apply(Node, locked);
        selectButton.IsInteractable = !locked;
    }

    public void Show(ContractData data, View view)
    {
        Data = data;
        picture.Show(data);
        titleText.Text = data.LocalizedTitle;
        (tagText.Text, tagChip.Color) = TagOf(data, view);
        ShowRequirements(data, view);
        ShowSelected(view.Selected);
    }

    private (string Text, Color Color) TagOf(ContractData data, View view) =>
        view switch
        {
            { InProgress: true } => (Loc.GetOr("contract3_active_chip", "В работе"), activeColor),
            _ when data.isStory => (Loc.GetOr("contract_difficulty_story", "Важное"), storyColor),
            { Trips: < 1 } when data.IsCraftOrder => (Loc.GetOr("mf_title", "Минизавод"), craftColor),
            _ when data.IsCraftOrder => (Loc.GetOr("contract3_tag_craft", "Завод · рейсов: {0}", view.Trips), craftColor),
            { Trips: > 0 } => (Loc.GetOr("contract3_tag_trips", "Рейсов: {0}", view.Trips), ColorOfTrips(view.Trips)),
            { Tier: < 1 } => (Loc.GetOr("contract_difficulty_easy", "Лёгкий"), easyColor),
            { Tier: 1 } => (Loc.GetOr("contract_difficulty_medium", "Средний"), mediumColor),
            _ => (Loc.GetOr("contract_difficulty_hard", "Сложный"), hardColor),
        };

    private Color ColorOfTrips(int trips) =>
        trips switch
        {
            1 => easyColor,
            <= 3 => mediumColor,
            _ => hardColor,
        };

    private void ShowRequirements(ContractData data, View view)
    {
        var used = 0;
        for (var i = 0; i < data.requirements.Length && used < requirementChips.Length; i++)
        {
            var (type, amount) = data.requirements[i];
            if (amount < 1)
                continue;
            var count = view.Runtime?.GetProgress(i) ?? ContractBoardUtil.Available(view.NpcId, type);
            var caption =
                view.InProgress ? Loc.GetOr("contract3_req_delivered", "сдано {0}", count)
                : count < 1 && ContractBoardUtil.IsLockedResource(type) ? Loc.GetOr("contract3_req_locked", "закрыто")
                : Loc.GetOr("contract3_req_have", "есть {0}", count);
            requirementChips[used++].Show(type, amount, caption, ContractRequirementRowUI.ColorOf(count, amount));
        }
        foreach (var chip in requirementChips.Skip(used))
            chip.Hide();
    }

    private void ShowSelected(bool selected)
    {
        var isNew = selected && !selectedFrame.IsActive;
        selectedFrame.IsActive = selected;
        if (isNew && Node.IsActiveInTree)
            selectedFrame.Rect.Punch(0.04f, 0.22f, swings: 4);
    }
}
