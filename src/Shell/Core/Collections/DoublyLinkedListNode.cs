namespace QV;

public sealed class DoublyLinkedListNode<T>(T value)
{
    public DoublyLinkedListNode<T>? Prev { get; internal set; }
    public DoublyLinkedListNode<T>? Next { get; internal set; }
    public T Value { get; set; } = value;
}
