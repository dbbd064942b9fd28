namespace OSTREL.Common;

public static class Amounts
{
    const int MostDigits = 300;

    extension(LargeNumber number)
    {
        /// <summary>The number as views show it, whatever its size.</summary>
        public Amount Shown => number.Exponent < MostDigits
            ? (double)number
            : new Amount(number.Mantissa, number.Exponent);
    }
}
