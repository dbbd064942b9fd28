namespace GameSound.Synth;

/// <summary>A waveform that may sweep, tremble and be bent by a second one.</summary>
static class Tone
{
    /// <summary>A phase is a fraction of a turn times this, so that it wraps round by itself.</summary>
    const double Turn = 1L << 32;

    const int IndexShift = 21;
    const uint FractionMask = (1 << IndexShift) - 1;

    /// <param name="voice">Which of the layer's slightly detuned voices.</param>
    /// <param name="right">Empty when both sides are to sound alike.</param>
    public static void Play(Layer layer, double pitch, int voice, Random random, Span<float> left, Span<float> right)
    {
        var spread = layer.Unison == 1 ? 0 : 2.0 * voice / (layer.Unison - 1) - 1;
        var detuned = pitch * Math.Pow(2, spread * layer.Detune / 1200);
        var table = Wavetable.Named(layer.Wave).ForPitch(detuned * Math.Pow(2, Math.Max(0, layer.Sweep) / 12));
        var vibrato = (Phase: random.NextDouble(), Rate: layer.VibratoRate * (0.94 + 0.12 * random.NextDouble()));
        var share = Math.Sqrt(2.0 / layer.Unison);
        var leftGain = (float)(share * Math.Cos((spread * layer.Width + 1) * Math.PI / 4));
        var rightGain = (float)(share * Math.Sin((spread * layer.Width + 1) * Math.PI / 4));

        var phase = layer.Unison == 1 ? 0 : (uint)random.NextInt64(uint.MaxValue);
        uint step = 0, fmPhase = 0, fmStep = 0;
        double fmLevel = 0;
        for (var i = 0; i < left.Length; i++)
        {
            if (i % Voice.ControlFrames == 0)
                (step, fmStep, fmLevel) = Steer(layer, detuned, vibrato, (double)i / StereoBuffer.Rate);
            var at = phase;
            if (layer.Fm > 0)
            {
                at += (uint)(long)(fmLevel * Math.Sin(2 * Math.PI * fmPhase / Turn));
                fmPhase += fmStep;
            }
            var index = (int)(at >> IndexShift);
            var fraction = (at & FractionMask) * (1f / (FractionMask + 1));
            var sample = table[index] + (table[index + 1] - table[index]) * fraction;
            left[i] += sample * leftGain;
            if (!right.IsEmpty)
                right[i] += sample * rightGain;
            phase += step;
        }
    }

    /// <summary>How far both phases go in a frame at this moment, and how far the second one bends the first.</summary>
    static (uint Step, uint FmStep, double FmLevel) Steer(
        Layer layer, double pitch, (double Phase, double Rate) vibrato, double time)
    {
        var semitones = layer.Sweep * Math.Exp(-time * 3 / layer.SweepTime);
        if (layer.Vibrato > 0)
            semitones += layer.Vibrato / 100 * Math.Clamp((time - layer.VibratoDelay) * 3, 0, 1)
                * Math.Sin(2 * Math.PI * (vibrato.Phase + vibrato.Rate * time));
        var turns = pitch * Math.Pow(2, semitones / 12) / StereoBuffer.Rate;
        return (
            (uint)(turns * Turn), (uint)(turns * layer.FmRatio * Turn),
            layer.Fm / (2 * Math.PI) * Math.Exp(-time * 3 / layer.FmDecay) * Turn);
    }
}
