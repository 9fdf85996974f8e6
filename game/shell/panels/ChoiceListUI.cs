namespace Quarnby;

/// <summary>The list behind a "Choose…" offer: the player picks one line, and it closes.</summary>
public sealed class ChoiceListUI : WindowPanel<ChoiceListUI>
{
    public RowList<ChoiceRowUI> rows = null!;
    public ScrollView scroll = null!;

    /// <summary>For the action button that opens the list.</summary>
    public static string OfferText => Loc.GetOr("common_choose", "Выбрать…");

    protected override void Frame()
    {
        if (IsOpen && Modal.LetsKeysReach(panelRoot) && WindowKeys.TakeNumber() is { } place && place < rows.Count)
            rows[place].button.Click();
    }

    public void Open(string title, IEnumerable<Choice> choices)
    {
        ShowWindow();
        window.title.Text = title;
        rows.Show(choices, (row, choice) => row.Show(choice, Pick));
        scroll.Progress = 0;
    }

    private void Pick(Choice choice)
    {
        Close();
        choice.Choose();
    }
}
