namespace GameSound.Synth;

/// <summary>A burst of noise that runs round a delay line of the note's length and loses treble on each turn.</summary>
static class PluckedString
{
    public static void Play(Layer layer, double pitch, double velocity, Random random, Span<float> output)
    {
        // The two filters inside the loop delay the signal too, so the line is shorter by that much.
        var period = StereoBuffer.Rate / pitch - layer.Damping;
        var length = (int)(period - 0.3);
        var fraction = period - length;
        var tuning = (1 - fraction) / (1 + fraction);
        var line = Pluck(layer, length, velocity, random);

        var loss = Math.Pow(10, -3 / (pitch * layer.Decay));
        double lastIn = 0, lastDamped = 0, lastTuned = 0;
        for (int i = 0, at = 0; i < output.Length; i++)
        {
            var sample = line[at];
            output[i] = (float)sample;
            var damped = ((1 - layer.Damping) * sample + layer.Damping * lastIn) * loss;
            lastIn = sample;
            var tuned = tuning * (damped - lastTuned) + lastDamped;
            lastDamped = damped;
            lastTuned = tuned;
            line[at] = tuned;
            if (++at == length)
                at = 0;
        }
    }

    /// <summary>The string as the plectrum lets it go: softer for a soft stroke, hollow where it was plucked.</summary>
    static double[] Pluck(Layer layer, int length, double velocity, Random random)
    {
        var noise = new double[length];
        var softness = Math.Clamp(1 - layer.Bright * (0.55 + 0.6 * velocity), 0.02, 0.97);
        double soft = 0;
        for (var i = 0; i < length; i++)
        {
            soft += (random.NextDouble() * 2 - 1 - soft) * (1 - softness);
            noise[i] = soft;
        }

        var pick = Math.Max(1, (int)(layer.Pick * length));
        var line = new double[length];
        double energy = 0;
        for (var i = 0; i < length; i++)
        {
            line[i] = noise[i] - noise[(i + length - pick) % length];
            energy += line[i] * line[i];
        }
        var level = 0.35 / Math.Sqrt(energy / length + 1e-12);
        for (var i = 0; i < length; i++)
            line[i] *= level;
        return line;
    }
}
