namespace Quarnby;

/// <summary>A window that shows the card of the city's order.</summary>
public interface ICityOrderCardHost
{
    void ShowMessage(string text, bool isError);

    /// <summary>Without a target it says so, and stays open.</summary>
    void MarkAndClose(Node? target);

    void OpenCityHall();
}
