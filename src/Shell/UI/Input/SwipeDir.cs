namespace QV;

public enum SwipeDir { None, Up, Down, Left, Right }
