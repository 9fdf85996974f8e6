namespace Quarnby;

/// <summary>A setting of the vehicles in a list, which shows what holds whenever it comes up.</summary>
public abstract class Veltra_UI_Dropdown : Veltra_UIComponent
{
    public Dropdown? dropdown;

    protected override void Activated()
    {
        dropdown ??= Get<Dropdown>();
        WhileActive.Listen(dropdown?.ValueChanged, Choose);
        Refresh();
    }

    protected void Refresh() => dropdown.Live?.SetSilently(Current);

    protected abstract int Current { get; }
    protected abstract void Choose(int index);
}
