namespace Vantorial.Engine;

public enum ContentFit { None, Min, Preferred }
