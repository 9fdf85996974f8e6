namespace Quarnby.Engine;

/// <summary>Beside a control: gives it another look in each state than a tint.</summary>
public interface IShowsState
{
    void Show(ControlState state);
}
