namespace Vantorial.Engine;

/// <summary>Something that a routine can wait for, such as a load or a request. Polled once per frame, starting with the next one.</summary>
public interface IWait
{
    bool KeepWaiting { get; }
}
