namespace Quarrymoor.Model.Framework;

/// <summary>Marks what travels on the event bus. An interface derived from it lets one handler receive a group of events.</summary>
public interface IEvent;
