namespace QV;

public interface IObserver<T>
{
    void ObserveValue(Observable<T> observable, string? context);
}
