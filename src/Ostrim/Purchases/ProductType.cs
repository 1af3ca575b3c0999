namespace Quorvik.Ostrim;

public enum ProductType { Purchase, Subscription }
