namespace Quarnby.Wire;

/// <summary>Something that game and server say to each other: a record with a <see cref="MessageAttribute"/> and numbered fields.</summary>
public interface IMessage
{
    /// <summary>
    /// False for what no honest sender writes, such as a text beyond its limit; the link is then closed. That no field is null
    /// which mustn't be has been checked before, but not what is inside a field.
    /// </summary>
    bool IsWellFormed() => true;
}
