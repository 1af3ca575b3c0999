namespace Vantorial.Engine;

public enum Key { Other, Enter, Escape, Backspace, Delete, Left, Right, Up, Down, Home, End, A, C, V, X }
