namespace Quarnby;

/// <summary>Someone who can be hired, once at a time.</summary>
public abstract class StaffCandidate
{
    /// <summary>A key of the save.</summary>
    public string candidateId = "";
    public string candidateName = "";

    /// <summary>Keys of texts.</summary>
    public string description = "",
        bonusDescription = "";
    public int hireCost,
        salaryPerDay;

    /// <summary>Picture and figure are made when they are first shown.</summary>
    public Func<Sprite>? drawPortrait;
    public Func<Node>? makeFigure;

    private Node? _figure;

    public Sprite? portrait => drawPortrait?.Invoke();

    /// <summary>The template of the figure at the desk.</summary>
    public Node? worldPrefab => _figure ??= makeFigure?.Invoke();

    public abstract StaffType Role { get; }

    internal StaffData NewEmployee()
    {
        var employee = new StaffData
        {
            staffId = Guid.NewGuid().ToString(),
            staffType = Role,
            staffName = candidateName,
            candidateId = candidateId,
            baseSalaryPerDay = salaryPerDay,
            hireCost = hireCost,
            hiredTimestamp = GameClock.UtcNowUnix,
        };
        GiveSkills(employee);
        return employee;
    }

    protected abstract void GiveSkills(StaffData employee);
}
